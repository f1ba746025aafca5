/*
 * Message handlers with one shared signature; their parameters are unnamed, so no body can read
 * the message or reach the client.
 */
#include "protocol/handlers_disciples.h"

#include "base/not_built.h"

void onDiscipleBaseStats(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onDiscipleInfo(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSecondDiscipleInfo(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
