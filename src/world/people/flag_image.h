#pragma once

/// The picture that characters with a flag number carry.
struct FlagImage {
    int cflag = 0;
    int IDimageFlag = 0;
};
