#pragma once

#include "services/facebook/FacebookAPI.h"
#include "services/facebook/FacebookExtension.h"

namespace services {

// The social network through the device's own login and dialogs.
class FacebookAPIAndroid : public FacebookAPI {
public:
    template <class... Application>
    explicit FacebookAPIAndroid(Ref<FacebookExtension> extension, Application&&... application)
        : FacebookAPI(std::forward<Application>(application)...)
        , _extension(std::move(extension))
    {
    }

    bool isAvailable() const override { return _extension->isSupported(); }
    // Uses the login stored on this device; without one, asks the manager to log in. If the stored login has expired,
    // false asks him again, and true logs out and rejects.
    Promise<Login> login(bool forceFacebookReconnection) override;
    void logout() override;

    Promise<bool> hasPermissions(std::vector<std::string> permissions) override;
    Promise<> withPermissions(std::vector<std::string> permissions) override;
    // Resolves with an empty list, since the device doesn't report the recipients.
    Promise<std::vector<std::string>> request(
        std::string message, std::string data, std::vector<std::string> ids) override;
    // Uses only `url`, `ref` and `to` of the post.
    Promise<Value> share(Post post) override;

protected:
    void construct() override;
    bool openGraphEnabled() const override;
    Ref<AssetFolder> createPictureFolder() const override;

private:
    bool isGranted(const std::vector<std::string>& permissions) const;
    Promise<> askLogin(std::vector<std::string> permissions);
    Promise<> loginRead(); // does nothing if the manager is logged in
    // Loads the profile with the stored login. If that fails, logs out and rejects.
    Promise<Login> loginSuccess();

    const Ref<FacebookExtension> _extension;
};

}
