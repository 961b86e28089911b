#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// Hands a text to another application. This base class can't, so its share() always rejects.
class ShareAPI : public ExternalBaseAPI {
public:
    virtual bool isSupported() const { return false; }
    // Rejects with "cancelled" when nothing was shared.
    virtual Promise<> share(std::string message, std::string url = {}, Ref<Bitmap> picture = {});
};

}
