#include "base/record_store.h"

#include "base/not_built.h"

void RecordStore::saveRecord(const std::string&, const Bytes&) {
    NOT_BUILT();
}

std::optional<Bytes> RecordStore::loadRecord(const std::string&) {
    NOT_BUILT();
}

void RecordStore::saveString(const std::string&, const std::string&) {
    NOT_BUILT();
}

std::optional<std::string> RecordStore::loadString(const std::string&) {
    NOT_BUILT();
}

void RecordStore::saveInt(const std::string&, int) {
    NOT_BUILT();
}

int RecordStore::loadInt(const std::string&) {
    NOT_BUILT();
}

void RecordStore::deleteRecord(const std::string&) {
    NOT_BUILT();
}

void RecordStore::deleteAllRecords() {
    NOT_BUILT();
}

void RecordStore::deletePreference(const std::string&) {
    NOT_BUILT();
}

void RecordStore::serviceMainThread() {
    NOT_BUILT();
}

std::string RecordStore::dataFolder() const {
    NOT_BUILT();
}

std::string RecordStore::secondFolder() const {
    NOT_BUILT();
}

std::string RecordStore::folder() const {
    NOT_BUILT();
}

void RecordStore::saveRecordSecond(const std::string&, const Bytes&) {
    NOT_BUILT();
}

void RecordStore::saveStringSecond(const std::string&, const std::string&) {
    NOT_BUILT();
}

void RecordStore::saveIntSecond(const std::string&, int) {
    NOT_BUILT();
}

void RecordStore::saveMusicFile(const std::string&, const Bytes&) {
    NOT_BUILT();
}

std::string RecordStore::bytesToHex(const Bytes&) {
    NOT_BUILT();
}

Bytes RecordStore::hexToBytes(const std::string&) {
    NOT_BUILT();
}

void RecordStore::writeRecordFile(const std::string&, const Bytes&) {
    NOT_BUILT();
}

std::optional<Bytes> RecordStore::readRecordFile(const std::string&) {
    NOT_BUILT();
}

void RecordStore::handOffSave(const std::string&, const Bytes&) {
    NOT_BUILT();
}

std::optional<Bytes> RecordStore::handOffLoad(const std::string&) {
    NOT_BUILT();
}
