#pragma once

#include "core/Model.h"
#include "runtime/Fn.h"
#include "runtime/Geometry.h"

#include <optional>

namespace framework {

using namespace core;

// Values that a tester has changed for one start of the game.
class MiniGameTesting : public Model {
public:
    // True when members who are not in the configuration may test, too.
    static inline bool ENABLED = false;
    // Sizes that a tester can give the display, and the one that he has picked last. Only games that set the handler,
    // which applies a size, offer them.
    static constexpr Point RESOLUTIONS[] { { 540, 960 }, { 720, 960 }, { 1242, 2208 }, { 1440, 2560 }, { 1536, 2048 },
        { 2048, 2732 } };
    static inline std::optional<Point> RESOLUTION;
    static inline Fn<void(Point size)> RESIZE_HANDLER;

    // Reads the values set for this start and removes them, so that the next start uses the defaults.
    static Ref<MiniGameTesting> read();
    static void setForNextBoot(std::string_view name, const Value& value);

    std::string loginC; // login code of the member to log in as
    std::string memberLanguage;
    std::string assetsDefinition; // "SD" or "HD"; empty for the one that suits the screen
    std::string deeplink; // not used

    bool adsTesting = false; // ads may follow each other at once
    bool adsShowOnStart = false; // not used
    // Replaces the member's and the configuration's values for ads by the four values below.
    bool adsOverrideConfig = false;
    bool adsIsPayer = false;
    std::string adsCountry = "US";
    double adsRegistrationTime = -1; // milliseconds since the account was created; -1 if that isn't known
    Value adsConfig;

    bool pushTesting = false; // notifications come after about pushDelay instead of at their time
    double pushDelay = 10000; // milliseconds

    // Either of these replaces the items on sale by the simulated ones. Purchases stay real.
    bool paymentsSimulated = false;
    bool paymentsUseSimulatedItems = false;

    Value paymentsSimulatedItems = simulatedItems();

    // Returns the names of changed values that a released build must not have.
    std::vector<std::string> getUnsafeValues() const;

    const Fields& fields() const override;

private:
    static Value simulatedItems();
};

}
