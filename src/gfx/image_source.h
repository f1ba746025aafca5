#pragma once

#include <string>
#include <vector>

class ClientInstance;

/// A picture that the server announces.
struct ImageSource {
    std::string id;
    int version = 0;
};

class ImageSourceLists {
public:
    explicit ImageSourceLists(ClientInstance& instance) : client(instance) {}

    void loadImageSourceList();  ///< reads the stored list, then tells the server
    void saveImageSourceList();

    ClientInstance& client;
    std::vector<ImageSource> serverImageList;
    std::vector<ImageSource> storedImageList;
};
