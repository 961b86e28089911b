/*
 * Pictures go to Bitmap::decode; sound starts empty and throws if called.
 */
#include "runtime/Decoders.h"

#include "runtime/gpu/Bitmap.h"

namespace runtime {

Decoders::Decode Decoders::picture = Bitmap::decode;
Decoders::Decode Decoders::sound;

}
