/*
 * Parses the settings text as TOML and copies its usable entries into ModConfig, telling the
 * listener about the others. parse() blanks lines that break the syntax and tries again until a
 * table comes out. takeEntry() then looks each top-level name up in two tables of member pointers,
 * or hands the server rows on to be joined into one scrambled list. A field is written only once
 * its value has passed, so a rejected entry leaves the former value standing.
 */
#include "host/settings_file.h"

#include <toml++/toml.h>
#include <algorithm>
#include <iterator>
#include <optional>
#include <string_view>

#include "base/mod_config.h"
#include "base/text_scrambler.h"

namespace {

// Ties a name in the file to the ModConfig member it fills. A further text setting needs only a
// row in the table below, as takeEntry() and its complaint work from the row.
struct TextSetting {
    std::string_view name;
    std::string ModConfig::*value;
};
constexpr TextSetting textSettings[] = {
    {"guest-password", &ModConfig::guestPassword},
    {"address-code", &ModConfig::serverSwitchCode},
    {"support", &ModConfig::supportLink},
    {"top-up-page", &ModConfig::topUpPage},
    {"text-before-logins", &ModConfig::requestSuffix},
};

struct SwitchSetting {
    std::string_view name;
    bool ModConfig::*value;
};
constexpr SwitchSetting switchSettings[] = {
    {"second-instance", &ModConfig::secondInstanceEntries},
    {"consignment-owners", &ModConfig::consignOwnerNames},
};

class SettingsReader {
public:
    SettingsReader(ModConfig& settings, const std::function<void(const std::string&)>& listener)
        : config(settings), complain(listener) {}

    void read(std::string text) {
        const toml::table entries = parse(std::move(text));
        for (const auto& [name, value] : entries) takeEntry(name, value);
    }

private:
    /// A line that is no TOML is left out, and the rest is read again.
    toml::table parse(std::string text) {
        for (toml::source_index last = 0;;) {
            try {
                return toml::parse(text);
            } catch (const toml::parse_error& error) {
                const toml::source_index line = error.source().begin.line;
                report(error.source(), error.description());
                // Blanking the last line didn't help, so no entry of the text is used and the
                // config stays as it was.
                if (line <= last) return {};
                last = line;
                dropLine(text, line);
            }
        }
    }

    static void dropLine(std::string& text, toml::source_index line) {
        std::size_t start = 0;
        for (toml::source_index i = 1; i < line; ++i) start = text.find('\n', start) + 1;
        text.erase(start, std::min(text.find('\n', start), text.size()) - start);
    }

    void takeEntry(const toml::key& name, const toml::node& value) {
        const auto* const text = std::ranges::find(textSettings, name.str(), &TextSetting::name);
        const auto* const flag = std::ranges::find(switchSettings, name.str(), &SwitchSetting::name);
        if (name == "servers") {
            takeServers(value);
        } else if (text != std::end(textSettings)) {
            // value_exact() doesn't convert, so a bare 5 is reported here instead of being taken
            // as "5".
            if (const auto taken = value.value_exact<std::string>())
                config.*(text->value) = *taken;
            else
                report(value.source(), std::string(text->name) + " is a text in quotation marks");
        } else if (flag != std::end(switchSettings)) {
            if (const auto taken = value.value_exact<bool>())
                config.*(flag->value) = *taken;
            else
                report(value.source(), std::string(flag->name) + " is true or false");
        } else {
            report(name.source(), "there is no setting \"" + std::string(name.str()) + "\"");
        }
    }

    void takeServers(const toml::node& value) {
        const toml::array* const rows = value.as_array();
        // A single [servers] table or a plain value is no array and is refused as a whole.
        if (!rows) return report(value.source(), "each server begins with [[servers]]");
        std::string list, firstRegion;
        for (const toml::node& row : *rows) {
            const auto server = serverText(row);
            // serverText() has already reported what is wrong with this row, and the others still
            // count.
            if (!server) continue;
            list += *server + ",";
            // The region is the last field and a single digit, 0 to 2, so the last character is
            // all of it.
            if (firstRegion.empty()) firstRegion = server->back();
        }
        // Rows A:h:7000:1 and B:k:7001:0 give "A:h:7000:1,B:k:7001:0,1,0" before scrambling: the
        // servers, the region of the first one, then 0. When no row was usable, the former list
        // stays.
        if (!list.empty()) config.defaultServerList = TextScrambler::scramble(list + firstRegion + ",0");
    }

    /// As the list of servers writes it; its marks can't stand in a name or an address.
    std::optional<std::string> serverText(const toml::node& row) {
        constexpr int highestPort = 65535, regions = 3;
        const toml::table* const server = row.as_table();
        const auto isPlain = [](const std::optional<std::string>& text) {
            return text && !text->empty() && text->find_first_of(":,") == std::string::npos;
        };
        if (!server) return report(row.source(), "each server begins with [[servers]]"), std::nullopt;
        constexpr std::string_view ofServers[] = {"name", "address", "port", "region"};
        // An unknown key is reported but doesn't cost the server its place. In TOML, whatever
        // follows a [[servers]] heading belongs to that server, so a general setting written too
        // low ends up here.
        for (const auto& [key, value] : *server)
            if (std::ranges::count(ofServers, key.str()) == 0)
                report(key.source(),
                       std::string(key.str()) +
                           " says nothing about a server; what counts for the whole game stands "
                           "above the first [[servers]]");
        const auto name = (*server)["name"].value_exact<std::string>();
        const auto address = (*server)["address"].value_exact<std::string>();
        // A missing port and one of the wrong type both become -1, which the range check below
        // refuses.
        const auto port = (*server)["port"].value_exact<std::int64_t>().value_or(-1);
        // Only a missing region means 0; one of the wrong type becomes -1 and is reported.
        const auto region =
            server->contains("region") ? (*server)["region"].value_exact<std::int64_t>().value_or(-1) : 0;
        // The checks stop at the first fault, so a server gets one such complaint at a time.
        const char* const fault = !isPlain(name)      ? "this server needs a name without \":\" and \",\""
                                  : !isPlain(address) ? "this server needs an address without \":\" and \",\""
                                  : port < 1 || port > highestPort  ? "this server needs a port, 1 to 65535"
                                  : region < 0 || region >= regions ? "the region of this server is 0, 1 or 2"
                                                                    : nullptr;
        if (fault) return report(row.source(), fault), std::nullopt;
        return *name + ":" + *address + ":" + std::to_string(port) + ":" + std::to_string(region);
    }

    void report(const toml::source_region& place, std::string_view complaint) {
        complain("line " + std::to_string(place.begin.line) + ": " + std::string(complaint));
    }

    // Both members are references to the caller's objects, so a reader must not outlive the call
    // that made it.
    ModConfig& config;
    const std::function<void(const std::string&)>& complain;
};

}  // namespace

void readSettings(const std::string& toml, ModConfig& config,
                  const std::function<void(const std::string& complaint)>& complain) {
    SettingsReader(config, complain).read(toml);
}
