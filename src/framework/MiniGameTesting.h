#pragma once

#include "core/Model.h"

namespace framework {

using namespace core;

// What a tester changes for one start of the game.
class MiniGameTesting : public Model {
public:
    // Whether members that the configuration doesn't list may test.
    static inline bool ENABLED = false;

    // What was set for this start; the next one finds the usual values again.
    static Ref<MiniGameTesting> read();
    static void setForNextBoot(std::string_view name, const Value& value);

    std::string loginC;
    std::string memberLanguage;
    std::string assetsDefinition;
    std::string deeplink;

    bool adsTesting = false;
    bool adsShowOnStart = false;
    // The four below stand in for the member's and the configuration's.
    bool adsOverrideConfig = false;
    bool adsIsPayer = false;
    std::string adsCountry = "US";
    double adsRegistrationTime = -1;
    Value adsConfig;

    bool pushTesting = false;
    double pushDelay = 10000; // in milliseconds

    bool paymentsSimulated = false;
    bool paymentsUseSimulatedItems = false;
    Value paymentsSimulatedItems = simulatedItems();

    // The names of those that no released build may carry.
    std::vector<std::string> getUnsafeValues() const;

    const Fields& fields() const override;

private:
    static Value simulatedItems();
};

}
