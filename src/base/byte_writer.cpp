#include "base/byte_writer.h"

#include "base/not_built.h"

void ByteWriter::writeChar(int) {
    NOT_BUILT();
}

void ByteWriter::writeShort(int) {
    NOT_BUILT();
}

void ByteWriter::writeInt(int) {
    NOT_BUILT();
}

void ByteWriter::writeLong(std::int64_t) {
    NOT_BUILT();
}

void ByteWriter::writeUTF(const std::string&) {
    NOT_BUILT();
}

void ByteWriter::writeBytesRange(const Bytes&, int, int) {
    NOT_BUILT();
}
