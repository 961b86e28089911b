#pragma once

#include "game/view/VDialog.h"
#include "ui/Timer.h"

namespace game {

// Offers three new players for premium currency, for a limited time.
class VPlayersPackDialog : public VDialog {
public:
    struct Data {
        // Give these two each time: absent values count as 0, and the dialog closes soon after the remaining time.
        IfGiven<int> price {}; // in premium currency
        IfGiven<double> remainingTime {}; // in milliseconds
        IfGiven<Action> buyFn {};
    };

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    void addShirt(const std::string& post, double x);

    Ref<Text> _description;
    Ref<Container> _shirts;
    Ref<Text> _remainingTitle;
    Ref<Text> _remaining;
    Ref<Timer> _timer;
    Ref<Button> _buy;
    Handle _onEnd; // closes the dialog shortly after the end of the offer
};

}
