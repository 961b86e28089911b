#pragma once

#include "services/device/DeviceAPI.h"

namespace services {

// An installed program, which can be launched with arguments and has its own web view.
class DeviceAPIAir : public DeviceAPI {
public:
    DeviceAPIAir(Ref<System> system, std::string type, std::string subType, std::string applicationId)
        : DeviceAPI(std::move(system), std::move(type), std::move(subType))
        , _applicationId(std::move(applicationId))
    {
    }

    const std::string& applicationId() const { return _applicationId; }

    bool isAir() const override { return true; }
    bool isUnlimitedSharedObject() const override { return true; }
    void lockInPortraitOrientation() override { system().lockOrientation(System::Orientation::Usual); }
    void lockInLandscapeOrientation() override { system().lockOrientation(System::Orientation::TurnedRight); }
    // Returns data that is also kept in a second copy, named by the application's id.
    Ref<LocalData> getLocalData(const std::string& name) override;
    // The size is that of the page in pixels; without one, the page adapts to the window.
    Promise<> showWebView(const std::string& url, Point size = {}) override;

    // Creates a shortcut on the desktop that starts the program and logs this member in.
    Promise<> createLoginShortcut(const std::string& pseudo, const std::string& memberId, const std::string& code);

protected:
    void construct() override;
    // Called for each launch, also while the program runs already. Keeps the arguments; the first may be a link.
    virtual void onInvoke(const std::vector<std::string>& arguments);

private:
    std::string _applicationId;
};

}
