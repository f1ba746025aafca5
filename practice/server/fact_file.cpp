/*
 * Keeps named values in an SQLite table with a copy of them in memory. The constructor opens the
 * file, checks it and loads all rows into facts; write compares a new set with that copy and
 * stores just the differences in one transaction. Errors are thrown by check as FactFileError,
 * which also says whether the file counts as damaged.
 */
#include "practice/server/fact_file.h"

#include <sqlite3.h>

namespace practice {

namespace {

// Finalizes the statement on every way out, also when an exception passes. sqlite3_close refuses
// to close while statements are left over.
struct Finisher {
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};
using Statement = std::unique_ptr<sqlite3_stmt, Finisher>;

Statement prepare(sqlite3* database, const std::string& text) {
    sqlite3_stmt* statement = nullptr;
    // On an error statement stays null, and the callers then ask the database for the code.
    sqlite3_prepare_v2(database, text.c_str(), -1, &statement, nullptr);
    return Statement(statement);
}

std::string columnText(sqlite3_stmt* statement, int column) {
    // The length is asked for separately, so a value with zero bytes inside comes back whole.
    // SQLite gives a null pointer for an empty blob, hence the empty string.
    const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement, column));
    return bytes ? std::string(bytes, static_cast<std::size_t>(sqlite3_column_bytes(statement, column))) : "";
}

}  // namespace

void FactFile::Closer::operator()(sqlite3* open) const {
    sqlite3_close(open);
}

FactFile::FactFile(const std::string& path) {
    sqlite3* opened = nullptr;
    const int result = sqlite3_open(path.c_str(), &opened);
    // Taken over before the check, since SQLite usually hands out a handle even when opening
    // fails. It has to be closed, and check reads the message from it.
    database.reset(opened);
    check(result);
    // Set before WAL is entered, so that SQLite keeps the WAL index in its own memory instead of a
    // shared file.
    run("PRAGMA locking_mode = EXCLUSIVE");
    run("PRAGMA journal_mode = WAL");
    run("PRAGMA synchronous = NORMAL");
    run("CREATE TABLE IF NOT EXISTS facts (name TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID");
    // A sound file yields the single row "ok"; otherwise the first problem is thrown before any
    // fact is loaded.
    forEachRow("PRAGMA quick_check", [](const std::string& verdict, const std::string&) {
        if (verdict != "ok") throw FactFileError(verdict, true);
    });
    forEachRow("SELECT name, value FROM facts",
               [this](const std::string& name, const std::string& value) { facts[name] = value; });
}

void FactFile::check(int result) const {
    if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return;
    // SQLITE_ERROR counts as damage as well, while a busy file or a full disk doesn't.
    const bool isDamaged = result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR;
    throw FactFileError(database ? sqlite3_errmsg(database.get()) : "no memory is left", isDamaged);
}

void FactFile::forEachRow(const std::string& query,
                          const std::function<void(const std::string&, const std::string&)>& action) {
    const Statement statement = prepare(database.get(), query);
    if (!statement) return check(sqlite3_errcode(database.get()));
    int result = SQLITE_OK;
    while ((result = sqlite3_step(statement.get())) == SQLITE_ROW)
        action(columnText(statement.get(), 0), columnText(statement.get(), 1));
    check(result);
}

void FactFile::run(const std::string& statement) {
    forEachRow(statement, [](const std::string&, const std::string&) {});
}

void FactFile::put(const std::string& name, const std::string& value) {
    const Statement statement = prepare(database.get(), "INSERT OR REPLACE INTO facts VALUES (?, ?)");
    if (!statement) return check(sqlite3_errcode(database.get()));
    const auto bind = [&](int place, const std::string& text) {
        // SQLITE_STATIC makes SQLite use the strings without copying them, so they must live until
        // the step below is done.
        sqlite3_bind_text(statement.get(), place, text.data(), static_cast<int>(text.size()), SQLITE_STATIC);
    };
    bind(1, name);
    bind(2, value);
    check(sqlite3_step(statement.get()));
}

void FactFile::write(const Facts& now) {
    Facts changed;
    // Only new and changed values are collected. A name that now lacks stays in the table and in
    // facts.
    for (const auto& [name, value] : now)
        if (const auto known = facts.find(name); known == facts.end() || known->second != value)
            changed[name] = value;
    if (changed.empty()) return;
    run("BEGIN");
    try {
        for (const auto& [name, value] : changed) put(name, value);
        run("COMMIT");
    } catch (const FactFileError&) {
        // Called directly and not through run, which could throw and hide the error that led here.
        sqlite3_exec(database.get(), "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
    // Done only after the commit, so after a failure the next write finds the same differences and
    // tries them again.
    for (auto& [name, value] : changed) facts[name] = std::move(value);
}

}  // namespace practice
