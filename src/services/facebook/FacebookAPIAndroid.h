#pragma once

#include "services/facebook/FacebookAPI.h"
#include "services/facebook/FacebookExtension.h"

namespace services {

// Logs the manager in on the device, and shows the network's dialogs there.
class FacebookAPIAndroid : public FacebookAPI {
public:
    template <class... Application>
    explicit FacebookAPIAndroid(Ref<FacebookExtension> extension, Application&&... application)
        : FacebookAPI(std::forward<Application>(application)...)
        , _extension(std::move(extension))
    {
    }

    bool isAvailable() const override { return _extension->isSupported(); }
    // A manager who is logged in already sees nothing of it.
    Promise<Login> login(bool forceFacebookReconnection) override;
    void logout() override;

    Promise<bool> hasPermissions(std::vector<std::string> permissions) override;
    Promise<> withPermissions(std::vector<std::string> permissions) override;
    // Nobody is told whom it went to.
    Promise<std::vector<std::string>> request(
        std::string message, std::string data, std::vector<std::string> ids) override;
    // Only the address, the reference and the people.
    Promise<Value> share(Post post) override;

protected:
    void construct() override;
    bool openGraphEnabled() const override;
    Ref<AssetFolder> createPictureFolder() const override;

private:
    bool isGranted(const std::vector<std::string>& permissions) const;
    Promise<> askLogin(std::vector<std::string> permissions);
    Promise<> loginRead();
    Promise<Login> loginSuccess();

    const Ref<FacebookExtension> _extension;
};

}
