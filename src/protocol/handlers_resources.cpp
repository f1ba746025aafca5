#include "protocol/handlers_resources.h"

#include "base/not_built.h"

void onBgImageCheckBytes(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onClientType(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onResourceData(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSmallImageCheckBytes(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onResource(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onResourceVersion(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onResourceBegin(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onResourcePart(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onResourceEnd(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMusicFile(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMusicDone(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSmallImage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onEffectData(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBag(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBagFrames(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRecordFrames(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
