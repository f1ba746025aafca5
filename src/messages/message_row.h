#pragma once

#include <span>

class ByteReader;
class ClientInstance;

using MessageHandler = void (*)(ClientInstance& client, ByteReader& in);

enum class AnsweredBy { dispatcher, controller2 };

/// One kind of message: log, dispatch and tests read the same row. Sub-commands have rows of their own.
struct MessageRow {
    int command;
    const char* name;
    MessageHandler handler;
    AnsweredBy answeredBy = AnsweredBy::dispatcher;
};

constexpr const MessageRow* findRow(std::span<const MessageRow> rows, int command) {
    for (const MessageRow& row : rows)
        if (row.command == command) return &row;
    return nullptr;
}

/// Runs the handler of a sub-command; a number without a row is skipped.
inline void runRow(std::span<const MessageRow> rows, int command, ClientInstance& client, ByteReader& in) {
    if (const MessageRow* row = findRow(rows, command)) row->handler(client, in);
}
