/*
 * Declares the sharing service, which leaves the dialog to an extension that it holds for its
 * whole life.
 */
#pragma once

#include "services/share/ShareAPI.h"
#include "services/share/ShareExtension.h"
#include "spare/Forward.h"

namespace spare {

// Shares through the system's dialog.
class ShareAPIMobile : public ShareAPI {
public:
    explicit ShareAPIMobile(Ref<ShareExtension> extension)
        : _extension(std::move(extension))
    {
    }

    // Asks the extension at each call, as the answer isn't stored.
    bool isSupported() const override { return _extension->isSupported(); }
    Promise<> share(std::string message, std::string url = {}, Ref<Bitmap> picture = {}) override;

private:
    const Ref<ShareExtension> _extension;
};

}
