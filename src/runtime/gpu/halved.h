#pragma once

#include "runtime/gpu/Bitmap.h"

namespace runtime {

// Returns a picture half as wide and as high, each pixel the mean of four.
Ref<Bitmap> halved(const Bitmap& picture);

}
