#include "base/byte_reader.h"

#include "base/not_built.h"

int ByteReader::readByte() {
    NOT_BUILT();
}

int ByteReader::readShort() {
    NOT_BUILT();
}

int ByteReader::readInt() {
    NOT_BUILT();
}

std::int64_t ByteReader::readLong() {
    NOT_BUILT();
}

std::string ByteReader::readUTF() {
    NOT_BUILT();
}

int ByteReader::readBytesCounted(Bytes&) {
    NOT_BUILT();
}

void ByteReader::readFullyIfAvailable(Bytes&) {
    NOT_BUILT();
}

void ByteReader::readFully(Bytes&, int, int) {
    NOT_BUILT();
}

Bytes ByteReader::readBytes(int) {
    NOT_BUILT();
}

int ByteReader::checkedCount(int, int) const {
    NOT_BUILT();
}
