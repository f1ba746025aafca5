/*
 * Decodes UTF-8 into characters, works on them and encodes them again. Most functions loop over
 * nextCharacter, which moves the position on and turns malformed bytes into U+FFFD, and build
 * their result with appendCharacter. Composing and removing marks go through utf8proc's mapping of
 * a whole text instead. Lengths and parts are counted in 16-bit units, although the positions
 * within the loops are bytes.
 */
#include "base/text.h"

#include <utf8proc.h>

#include <algorithm>
#include <array>
#include <cstdlib>

namespace {

constexpr char32_t malformed = 0xFFFD;

constexpr int unitsOf(char32_t character) {
    return character > 0xFFFF ? 2 : 1;
}

const utf8proc_uint8_t* bytesAt(std::string_view text, std::size_t position) {
    return reinterpret_cast<const utf8proc_uint8_t*>(text.data()) + position;
}

/// The first byte and those after it that belong to no other character.
std::size_t malformedLength(std::string_view text) {
    // The table holds the length that a first byte announces, 0 when it cannot begin a character.
    // The bytes E1 BA 41 announce 3 but count as 2, so the letter A behind them survives.
    const std::size_t announced = std::max<int>(1, utf8proc_utf8class[static_cast<std::uint8_t>(text[0])]);
    std::size_t length = 1;
    while (length < std::min(announced, text.size()) && (text[length] & 0xC0) == 0x80) ++length;
    return length;
}

bool isSpace(char32_t character) {
    const utf8proc_category_t category = utf8proc_category(static_cast<utf8proc_int32_t>(character));
    // Tab to carriage return and U+0085 are control characters by category, so they are tested by
    // number.
    return (character >= '\t' && character <= '\r') || character == 0x85 ||
           category == UTF8PROC_CATEGORY_ZS || category == UTF8PROC_CATEGORY_ZL ||
           category == UTF8PROC_CATEGORY_ZP;
}

// Changes one character into one character, so no letter can grow into two; the length in bytes
// may still differ.
std::string changed(std::string_view text, utf8proc_int32_t (*change)(utf8proc_int32_t)) {
    std::string result;
    result.reserve(text.size());
    for (std::size_t position = 0; position < text.size();)
        appendCharacter(result, static_cast<char32_t>(
                                    change(static_cast<utf8proc_int32_t>(nextCharacter(text, position)))));
    return result;
}

std::string mapped(std::string_view text, int options) {
    utf8proc_uint8_t* result = nullptr;
    const utf8proc_ssize_t length = utf8proc_map(bytesAt(text, 0), static_cast<utf8proc_ssize_t>(text.size()),
                                                 &result, static_cast<utf8proc_option_t>(options));
    // On an error utf8proc leaves the result null, so there is nothing to free. Otherwise it has
    // allocated the buffer with malloc, and free must release it.
    if (length < 0) return std::string(text);  // malformed
    std::string changedText(reinterpret_cast<const char*>(result), static_cast<std::size_t>(length));
    std::free(result);
    return changedText;
}

}  // namespace

char32_t nextCharacter(std::string_view text, std::size_t& position) {
    utf8proc_int32_t character = 0;
    const utf8proc_ssize_t length = utf8proc_iterate(
        bytesAt(text, position), static_cast<utf8proc_ssize_t>(text.size() - position), &character);
    if (length <= 0) {
        // Moves on by at least one byte, which is what ends the callers' loops. The position must
        // lie within the text, as the first byte left is read here.
        position += malformedLength(text.substr(position));
        return malformed;
    }
    position += static_cast<std::size_t>(length);
    return static_cast<char32_t>(character);
}

void appendCharacter(std::string& text, char32_t character) {
    std::array<utf8proc_uint8_t, 4> bytes;
    const auto code = static_cast<utf8proc_int32_t>(character);
    // The encoder does not refuse surrogates itself, so they are replaced beforehand, like numbers
    // above 0x10FFFF. Four bytes hold the longest valid form.
    const auto length = utf8proc_encode_char(utf8proc_codepoint_valid(code) ? code : malformed, bytes.data());
    text.append(bytes.begin(), bytes.begin() + length);
}

bool takesNoRoom(char32_t character) {
    // Variation selectors count as marks, not as format characters, so the category test below
    // would miss them.
    const bool choosesLook = character >= 0xFE00 && character <= 0xFE0F;
    return choosesLook || utf8proc_category(static_cast<utf8proc_int32_t>(character)) == UTF8PROC_CATEGORY_CF;
}

std::string validText(const std::string& text) {
    return textOf(charactersOf(text));
}

std::u32string charactersOf(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    for (std::size_t position = 0; position < text.size();) characters += nextCharacter(text, position);
    return characters;
}

std::string textOf(std::u32string_view characters) {
    std::string text;
    text.reserve(characters.size());
    for (const char32_t character : characters) appendCharacter(text, character);
    return text;
}

std::string composed(std::string_view text) {
    return mapped(text, UTF8PROC_STABLE | UTF8PROC_COMPOSE);
}

std::string withoutMarks(std::string_view text) {
    std::string plain;
    // Marks fall away once letters are decomposed, but đ has no decomposition and is replaced by
    // hand. Malformed text comes back from mapped unchanged and so keeps its marks.
    for (const char32_t letter :
         charactersOf(mapped(text, UTF8PROC_STABLE | UTF8PROC_DECOMPOSE | UTF8PROC_STRIPMARK)))
        appendCharacter(plain, letter == U'đ' ? U'd' : letter == U'Đ' ? U'D' : letter);
    return plain;
}

int textLength(std::string_view text) {
    int length = 0;
    for (std::size_t position = 0; position < text.size();) length += unitsOf(nextCharacter(text, position));
    return length;
}

std::string textPart(std::string_view text, int first, int count) {
    // Added in 64 bits, since a large count, meaning "all the rest", could overflow an int.
    const std::int64_t end = std::int64_t{first} + count;
    std::size_t from = text.size(), to = text.size();
    int unit = 0;
    for (std::size_t position = 0; position < text.size();) {
        const std::size_t start = position;
        const int next = unit + unitsOf(nextCharacter(text, position));
        if (unit >= first) from = std::min(from, start);
        // A character that would reach past the end is left out whole. With a letter, an emoji and
        // a letter, first 1 and count 1 give nothing, because the emoji fills units 1 and 2.
        if (next > end) {
            to = start;
            break;
        }
        unit = next;
    }
    // The end can be found before any start, as with first 2 and count 0 in that text; the smaller
    // of the two then makes the part empty.
    return std::string(text.substr(std::min(from, to), to - std::min(from, to)));
}

std::string upperCase(std::string_view text) {
    return changed(text, utf8proc_toupper);
}

std::string lowerCase(std::string_view text) {
    return changed(text, utf8proc_tolower);
}

std::string trimmed(std::string_view text) {
    std::size_t from = text.size(), to = 0;
    for (std::size_t position = 0; position < text.size();) {
        const std::size_t start = position;
        if (isSpace(nextCharacter(text, position))) continue;
        from = std::min(from, start);
        // Ends up behind the last character that is no space, so inner spaces stay: " a b " keeps
        // bytes 1 to 3. A blank text leaves it at 0, below from.
        to = position;
    }
    return from < to ? std::string(text.substr(from, to - from)) : std::string();
}
