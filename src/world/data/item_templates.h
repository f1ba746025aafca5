/*
 * Keeps item templates by id as shared read-only objects, so a template handed out by get stays
 * alive even after put replaces it.
 */
#pragma once

#include <unordered_map>
#include <utility>

#include "world/data/item.h"

/// The item kinds of the instance.
class ItemTemplates {
public:
    explicit ItemTemplates(ClientInstance&) {}

    std::unordered_map<int, ItemTemplatePtr> templates;

    void put(ItemTemplate itemTemplate) {
        const int id = itemTemplate.id;
        templates[id] = std::make_shared<const ItemTemplate>(std::move(itemTemplate));
    }
    ItemTemplatePtr get(int id) const {
        // An unknown id yields null, and the lookup adds no entry.
        const auto found = templates.find(id);
        return found == templates.end() ? nullptr : found->second;
    }
};
