/*
 * Defines the entry's aging and painting and the list's adding, each as NOT_BUILT().
 */
#include "panels/panel_list_entry.h"

#include "base/not_built.h"

void PanelListEntry::updateAge() {
    NOT_BUILT();
}

void PanelListEntry::paintEntry(DrawSurface&, int, int) {
    NOT_BUILT();
}

void PanelEntryList::addEntry(const PanelListEntryPtr&, int, bool) {
    NOT_BUILT();
}
