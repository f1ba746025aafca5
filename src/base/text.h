#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// Text is UTF-8. Lengths and positions that a limit, a caret or the server counts are 16-bit units: one for
// every Vietnamese letter, two for most emoji, which are never cut in half.

std::string validText(const std::string& text);  ///< each malformed sequence becomes U+FFFD
std::string composed(std::string_view text);  ///< a letter and the marks behind it become one character (NFC)

/// The character at `position`, which then stands behind it; U+FFFD for a malformed sequence. For loops over
/// a text: `while (position < text.size())`.
char32_t nextCharacter(std::string_view text, std::size_t& position);
void appendCharacter(std::string& text, char32_t character);
bool takesNoRoom(char32_t character);  ///< joiners, direction marks and the like
std::u32string charactersOf(std::string_view text);
std::string textOf(std::u32string_view characters);

int textLength(std::string_view text);
/// As many units from `first` on as there are; positions outside the text do no harm.
std::string textPart(std::string_view text, int first, int count);
inline std::string textStart(std::string_view text, int count) {
    return textPart(text, 0, count);
}

std::string upperCase(std::string_view text);
std::string lowerCase(std::string_view text);
std::string withoutMarks(std::string_view text);  ///< as many type it: "duong" for "đường"
std::string trimmed(std::string_view text);       ///< without the white space around it
