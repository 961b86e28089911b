#pragma once

#include "services/ExternalBaseAPI.h"

namespace services {

// The system's way to hand a text to another application.
class ShareAPI : public ExternalBaseAPI {
public:
    virtual bool isSupported() const { return false; }
    virtual Promise<> share(const std::string& message, const std::string& url = {}, const Ref<Bitmap>& picture = {});
};

}
