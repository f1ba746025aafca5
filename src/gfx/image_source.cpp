/*
 * Keeps a list of picture ids and versions in a record and asks the server for its own. Saving
 * writes serverImageList, while loading fills storedImageList, so what was saved from the server
 * comes back as the stored side.
 */
#include "gfx/image_source.h"

#include "base/data_stream.h"
#include "base/record_store.h"
#include "host/client_instance.h"
#include "requests/request_sender.h"

namespace {

constexpr const char* imageSourceRecord = "ImageSource";

}  // namespace

void ImageSourceLists::loadImageSourceList() {
    client.guard("image list: ", [&] {
        std::optional<Bytes> record = client.records->loadRecord(imageSourceRecord);
        if (!record) return;
        storedImageList.clear();
        DataReader in(std::move(*record));
        // Mirrors saveImageSourceList: a short count, then a string and one byte per entry.
        for (int left = in.readShort(); left > 0; --left) {
            std::string id = in.readUTF();
            storedImageList.push_back({std::move(id), in.readByte()});
        }
    });
    // Outside the guarded block, so the request goes out even when no record exists.
    client.requests->requestImageSource({});
}

void ImageSourceLists::saveImageSourceList() {
    client.guard("image list: ", [&] {
        DataWriter out;
        out.writeShort(static_cast<int>(serverImageList.size()));
        for (const ImageSource& source : serverImageList) {
            out.writeUTF(source.id);
            out.writeByte(source.version);
        }
        client.records->saveRecord(imageSourceRecord, out.toByteArray());
    });
}
