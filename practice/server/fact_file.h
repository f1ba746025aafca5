#pragma once

#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>

struct sqlite3;

namespace practice {

/// Texts by name.
using Facts = std::map<std::string, std::string>;

struct FactFileError : std::runtime_error {
    FactFileError(const std::string& reason, bool damaged) : runtime_error(reason), isDamaged(damaged) {}
    bool isDamaged;  ///< what it holds can't be read; otherwise the disk or another program refuses
};

/// Keeps facts in a small database. Each writing is there whole or not at all, whenever the process is
/// killed. One program at a time.
class FactFile {
public:
    explicit FactFile(const std::string& path);  ///< this and the others throw FactFileError

    const Facts& all() const { return facts; }
    void write(const Facts& now);  ///< those that are new or different

private:
    struct Closer {
        void operator()(sqlite3* database) const;
    };

    void run(const std::string& statement);
    void check(int result) const;
    void put(const std::string& name, const std::string& value);
    void forEachRow(const std::string& query,
                    const std::function<void(const std::string&, const std::string&)>& action);

    std::unique_ptr<sqlite3, Closer> database;
    Facts facts;  ///< as they are in the file
};

}  // namespace practice
