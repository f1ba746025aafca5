#include "ui/popup_markup.h"

#include <charconv>
#include <optional>
#include <string_view>
#include <vector>

namespace {

std::optional<int> numberIn(std::string_view text) {
    int value = 0;
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, value);
    if (error != std::errc() || stop != end) return std::nullopt;
    return value;
}

std::vector<std::string_view> partsBetweenBars(std::string_view line) {
    std::vector<std::string_view> parts;
    for (std::size_t bar = line.find('|'); bar != std::string_view::npos; bar = line.find('|')) {
        parts.push_back(line.substr(0, bar));
        line.remove_prefix(bar + 1);
    }
    parts.push_back(line);
    return parts;
}

/// "|colour|text" and "|colour|alignment|text". A prefix that says nothing sensible is part of the text.
void takeColour(MarkupLine& result, int& colour) {
    const std::string line = result.text;
    const std::vector<std::string_view> parts = partsBetweenBars(line);
    const std::optional<int> newColour = numberIn(parts[1]);
    const std::optional<int> newAlignment = parts.size() == 4 ? numberIn(parts[2]) : result.alignment;
    if (!newColour || !newAlignment) return;
    colour = *newColour;
    result.alignment = *newAlignment;
    if (parts.size() == 3 || parts.size() == 4) result.text = parts.back();
}

void takeCountdown(MarkupLine& result) {
    const std::size_t end = result.text.find('>');
    if (end == std::string::npos) return;
    const std::optional<int> seconds = numberIn(std::string_view(result.text).substr(1, end - 1));
    if (!seconds) return;
    result.kind = MarkupLine::Kind::countdown;
    result.seconds = *seconds;
    result.text.erase(0, end + 1);
}

}  // namespace

MarkupLine parseMarkupLine(const std::string& line, int& colour) {
    MarkupLine result;
    result.text = line;
    if (line.starts_with("--")) {
        result.kind = MarkupLine::Kind::separator;
    } else if (line.starts_with("|")) {
        takeColour(result, colour);
    } else if (line.starts_with("<")) {
        takeCountdown(result);
    }
    result.colour = colour;
    return result;
}
