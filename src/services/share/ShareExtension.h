#pragma once

#include "core/Deferred.h"
#include "core/Err.h"
#include "runtime/gpu/Bitmap.h"
#include "services/Forward.h"

namespace services {

// The system's dialog that hands a text, and maybe a picture, to another application. This base class supports none.
class ShareExtension : public Object {
public:
    virtual bool isSupported() const { return false; }
    // Rejects when the manager closes the dialog or sharing fails.
    virtual Promise<> share(const std::string& /*text*/, const Ref<Bitmap>& /*picture*/)
    {
        return rejectedWith(Err::ABSTRACT);
    }
};

}
