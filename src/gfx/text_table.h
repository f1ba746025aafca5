#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

class ClientInstance;
class GameFont;

/// The texts of the user interface, by number. All are empty until a language is chosen.
class TextTable {
public:
    using Texts = std::vector<std::string>;
    static constexpr int size = 451;

    const std::string& text(int key) const { return texts.at(static_cast<std::size_t>(key)); }
    const Texts& list(int key) const { return lists.at(static_cast<std::size_t>(key)); }
    const std::vector<Texts>& listOfLists(int key) const { return groups.at(static_cast<std::size_t>(key)); }

    void setLanguage(int index);
    std::string formatMoneyShort(std::int64_t value) const;  ///< "1,5Tr"
    /// `exact`, else "25,43k", else "25k": a number never ends in dots.
    std::string numberWithin(const GameFont& font, std::int64_t value, const std::string& exact,
                             int width) const;
    std::string formatShortNumber(std::int64_t value) const;                                   ///< "12,34k"
    static std::string replacePlaceholder(const std::string& text, const std::string& value);  ///< every "#"

    // text_table_vi.cpp: the words
    explicit TextTable(ClientInstance& instance);
    void fillTexts();

    ClientInstance& client;
    bool textsLoaded = false;
    int languageIndex = 0;  ///< the server's region; there is one language
    std::array<std::string, size> texts;
    std::array<Texts, size> lists;
    std::array<std::vector<Texts>, size> groups;
};
