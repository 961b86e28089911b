#pragma once

#include "core/LocalData.h"
#include "core/Spacing.h"
#include "core/StringUtils.h"
#include "core/windows/Alert.h"
#include "runtime/System.h"
#include "services/ExternalBaseAPI.h"
#include "services/device/DeviceIDProvider.h"

namespace services {

// What the game runs on, with the device's small services.
class DeviceAPI : public ExternalBaseAPI {
public:
    // The type picks the device's entries in the configuration, such as "playstore"; the hub's first device has none.
    explicit DeviceAPI(Ref<System> system, std::string type = {}, std::string subType = {});

    const std::string& type() const { return _type; }
    const std::string& subType() const { return _subType; }
    System& system() const { return *_system; }
    // The address with which the program was opened.
    const StringUtils::Url& deeplinking() const { return _deeplinking; }
    // Of the latest launch.
    const std::vector<std::string>& invokeArguments() const { return _invokeArguments; }

    // A deactivation comes first, then each in turn.
    Signal<> signalActivated { life() };
    Signal<> signalDeactivated { life() };
    Signal<> signalOrientationChanged { life() };

    virtual bool isAir() const { return false; }
    virtual bool isAndroid() const { return false; }
    virtual bool isTactile() const { return false; }
    virtual bool handlesHTTPS() const { return true; }

    // Sent with the connect request.
    std::string deviceInfo() const;
    // Empty when the device has none; never fails.
    Promise<std::string> getDeviceId() { return _idProvider->id(); }
    void setIdProvider(Ref<DeviceIDProvider> provider) { _idProvider = std::move(provider); }

    double getWidth() const;
    double getHeight() const;
    // What the screen's edges hide.
    const Spacing& getSpacing() const { return _spacing; }
    double screenLongest() const;
    double screenShortest() const;
    double screenInches() const;
    bool isTabletScreen() const { return screenInches() >= 6; }

    // Stores that hold more than a little are kept twice.
    virtual bool isUnlimitedSharedObject() const { return false; }
    virtual Ref<LocalData> getLocalData(const std::string& name);

    // The manager's language, and what the first press of the back key says in it. The game sets both.
    std::string language = "en";
    std::string exitNotice = "Press again to exit.";
    virtual bool canExit() const { return false; }
    virtual void exit() { }
    virtual void preventSystemIdle() { }
    virtual void goToStore();

    // The windows above the game, which also work when its own display has failed. Of questions that come together each
    // waits until the one before has its answer.
    Promise<> showAlert(const std::string& text, const std::string& title = {}, const std::string& button = "OK");
    Promise<bool> showConfirm(const std::string& text, const std::string& title = {}, const std::string& accept = "Yes",
        const std::string& reject = "No");
    Promise<AlertOption> showSelect(const std::vector<AlertOption>& options, const std::string& text,
        const std::string& title = {}, double height = 100);
    Promise<std::vector<std::string>> showPrompt(const std::vector<AlertField>& fields, const std::string& text,
        const std::string& title = {}, double height = 200, const std::string& caption = "Ok",
        const std::string& cancel = {});
    Promise<> showBanner(const std::string& text, Millis duration = 2s);
    virtual Promise<> showWebView(const std::string& url, Point size = {});

protected:
    void construct() override;

    StringUtils::Url _deeplinking;
    std::vector<std::string> _invokeArguments;

private:
    void watchActivation(bool active);
    Alert& openAlert(double height);
    template <class F> auto ask(F question);

    Ref<System> _system;
    std::string _type;
    std::string _subType;
    Spacing _spacing;
    Ref<DeviceIDProvider> _idProvider;
    Handle _onActivation;
    Promise<> _answered = resolvedWith();
};

}
