#pragma once

#include "core/Deferred.h"
#include "core/Err.h"
#include "runtime/gpu/Bitmap.h"
#include "services/Forward.h"

namespace services {

// The system's sheet that hands a text, and maybe a picture, to another application. By itself there is none.
class ShareExtension : public Object {
public:
    virtual bool isSupported() const { return false; }
    // Rejects when the manager closes it, and when it fails.
    virtual Promise<> share(const std::string& /*text*/, const Ref<Bitmap>& /*picture*/)
    {
        return rejectedWith(Err::ABSTRACT);
    }
};

}
