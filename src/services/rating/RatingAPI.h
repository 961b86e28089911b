#pragma once

#include "core/LocalData.h"
#include "services/ExternalBaseAPI.h"

namespace services {

// Asks the manager in a dialog to rate the game, and stores the answer. Derived classes can ask in the store's own way,
// or open the store after the dialog.
class RatingAPI : public ExternalBaseAPI {
public:
    static constexpr auto CHOICE_RATE = "rate";
    static constexpr auto CHOICE_LATER = "later";
    static constexpr auto CHOICE_NEVER = "never";

    struct Texts {
        std::string title;
        std::string message;
        std::string rate;
        std::string later;
        std::string never;
    };

    // False after a "rate", a "never" or the third "later", and for three days after each "later".
    bool canRate() const;
    // Asks even if canRate() is false. Returns one of the choices above.
    virtual Promise<std::string> show(Texts texts);

protected:
    // Stores the choice for canRate(), reports it to the analytics, and returns it.
    std::string saveSelectedOption(const std::string& choice);

private:
    Ref<LocalData> _shared = make<LocalData>("rating");
};

}
