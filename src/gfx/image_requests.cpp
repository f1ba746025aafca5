#include "gfx/image_requests.h"

#include "base/not_built.h"

ImagePtr ImageRequests::request(const Order&) {
    NOT_BUILT();
}

void ImageRequests::serviceImageRequests() {
    NOT_BUILT();
}
