#pragma once

#include "core/LocalData.h"
#include "core/Spacing.h"
#include "core/StringUtils.h"
#include "core/windows/Alert.h"
#include "runtime/System.h"
#include "services/ExternalBaseAPI.h"
#include "services/device/DeviceIDProvider.h"

namespace services {

// The device that the game runs on: its screen, storage, windows above the game and other small services.
class DeviceAPI : public ExternalBaseAPI {
public:
    // The type, such as "playstore", selects the device's entries in the configuration. The hub's first device has no
    // type. Without a subtype, that is the type.
    explicit DeviceAPI(Ref<System> system, std::string type = {}, std::string subType = {});

    const std::string& type() const { return _type; }
    const std::string& subType() const { return _subType; }
    System& system() const { return *_system; }
    // The address with which the program was last opened, also while it was running. In a web page, only `params` is
    // set.
    const StringUtils::Url& deeplinking() const { return _deeplinking; }
    // The arguments of the latest launch; an installed program can be launched again while it runs.
    const std::vector<std::string>& invokeArguments() const { return _invokeArguments; }

    // Activations and deactivations alternate, starting with a deactivation.
    Signal<> signalActivated { life() };
    Signal<> signalDeactivated { life() };
    Signal<> signalOrientationChanged { life() }; // never on Android

    virtual bool isAir() const { return false; } // true for an installed program, false in a web page
    virtual bool isAndroid() const { return false; }
    virtual bool isTactile() const { return false; }
    virtual bool handlesHTTPS() const { return true; }
    // Whether the graphics chip may lose all pictures while the game runs, and whether it may when the screen is
    // turned.
    virtual bool canLoseContext() const { return true; }
    virtual bool canLoseContextOnOrientationChange() const { return false; }

    // Sent with the connect request.
    std::string deviceInfo() const;
    // Returns an empty text when the device has no id; never fails.
    Promise<std::string> getDeviceId() { return _idProvider->id(); }
    void setIdProvider(Ref<DeviceIDProvider> provider) { _idProvider = std::move(provider); }

    // The size of the window in pixels. The sizes of the screen below are in pixels, too.
    double getWidth() const;
    double getHeight() const;
    // The margins that the screen's edges hide; none so far.
    const Spacing& getSpacing() const { return _spacing; }
    double screenLongest() const;
    double screenShortest() const;
    double screenInches() const;
    bool isTabletScreen() const { return screenInches() >= 6; }

    // True when the device can store more than small records. The member and unreported errors are stored only then.
    virtual bool isUnlimitedSharedObject() const { return false; }
    virtual Ref<LocalData> getLocalData(const std::string& name);

    // Set by the game: the manager's language, and in that language the notice after the first press of the back key
    // and the title above the address of a page that can't be opened.
    std::string language = "en";
    std::string exitNotice = "Press again to exit.";
    std::string pageTitle = "Open this page in a browser";
    virtual bool canExit() const { return false; }
    virtual void exit() { }
    virtual void preventSystemIdle() { }
    virtual void lockInPortraitOrientation() { }
    virtual void lockInLandscapeOrientation() { }
    virtual void goToStore();
    // Opens a web page in the browser. If the system can't do that, shows the address without its parameters, since
    // they may contain the login code.
    void openPage(const std::string& url);

    // Dialogs above the game, which also work when the game's own display has failed. showConfirm() and showSelect()
    // wait until the questions before them have been answered; the others show at once. `height` is that of the
    // window's body in design units, see Alert.
    Promise<> showAlert(const std::string& text, const std::string& title = {}, const std::string& button = "OK");
    Promise<bool> showConfirm(const std::string& text, const std::string& title = {}, const std::string& accept = "Yes",
        const std::string& reject = "No");
    Promise<AlertOption> showSelect(const std::vector<AlertOption>& options, const std::string& text,
        const std::string& title = {}, double height = 100);
    // Resolves with the texts of the fields, or rejects after a tap on `cancel`. Without that text there is no such
    // button.
    Promise<std::vector<std::string>> showPrompt(const std::vector<AlertField>& fields, const std::string& text,
        const std::string& title = {}, double height = 200, const std::string& caption = "Ok",
        const std::string& cancel = {});
    Promise<> showBanner(const std::string& text, Millis duration = 2s); // completes when the banner has disappeared
    // Shows a page and completes when it is closed. `size` is in pixels; zero fits the page to the window. This base
    // class opens the browser and completes at once.
    virtual Promise<> showWebView(const std::string& url, Point size = {});
    // Shows a plain page from the program's own files, and completes when it is closed.
    Promise<> showPage(const File& page);

protected:
    void construct() override;
    void onDispose() override;
    // Passes the system's signal on to signalOrientationChanged, on devices that report it.
    virtual void addOrientationChangedHandlers() { }

    StringUtils::Url _deeplinking;
    std::vector<std::string> _invokeArguments;

private:
    void watchActivation(bool active); // `active` is the present state
    Alert& openAlert(double height);
    // Calls question() when the question before it has been answered.
    template <class F> auto ask(F question);

    Ref<System> _system;
    std::string _type;
    std::string _subType;
    Spacing _spacing;
    Ref<DeviceIDProvider> _idProvider;
    Handle _onActivation;
    Promise<> _answered = resolvedWith(); // the last question
};

}
