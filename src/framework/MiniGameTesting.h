#pragma once

#include "core/Model.h"

namespace framework {

using namespace core;

// Values that a tester has changed for one start of the game.
class MiniGameTesting : public Model {
public:
    // True when members who are not in the configuration may test, too.
    static inline bool ENABLED = false;

    // Reads the values set for this start and removes them, so that the next start uses the defaults.
    static Ref<MiniGameTesting> read();
    static void setForNextBoot(std::string_view name, const Value& value);

    std::string loginC;
    std::string memberLanguage;
    std::string assetsDefinition;
    std::string deeplink;

    bool adsTesting = false;
    bool adsShowOnStart = false;
    // Replaces the member's and the configuration's values for ads by the four values below.
    bool adsOverrideConfig = false;
    bool adsIsPayer = false;
    std::string adsCountry = "US";
    double adsRegistrationTime = -1; // milliseconds since the account was created
    Value adsConfig;

    bool pushTesting = false;
    double pushDelay = 10000; // milliseconds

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
