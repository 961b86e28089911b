#pragma once

#include "game/Forward.h"
#include "ui/IfGiven.h"
#include "ui/Input.h"

namespace game {

// The controls to bid at an auction: the manager types a price, or raises it with buttons.
class VBid : public Container {
public:
    struct Data {
        Ref<Offer> offer;
        Ref<Team> team; // the club that pays; what it has paid for its present bid counts as its money
        bool enabled = true; // whether the bid button works while the auction runs
        // The price that is proposed. Doesn't replace what the manager is typing.
        IfGiven<double> price {};
    };
    // Makes a bid. The button waits for the promise, if there is one.
    using Bid = Fn<std::optional<Promise<>>(double price)>;

    // `currency` is the field of Team with the money to pay with, and names its icon, too. Each button raises the typed
    // price by ten times as much as the one before.
    VBid(std::string currency, double smallestStep);

    Bid bidFn;
    void setup(const Data& data); // call again whenever the offer has changed
    void cleanup() override;
    void setW(double w) override;

    // Shows a notice that stays until the next one. The same text again does not replace a brief notice.
    void setNotice(const std::string& text);

protected:
    void construct() override;

private:
    void addStep(double step);
    // Like setPrice(), but a price outside the limits also shows a notice and disables the bid button for a moment.
    void askFor(double price);
    void setPrice(double price); // keeps within the limits
    // Disables the bid button for a moment, in which the manager can see that the price has changed.
    void pauseBids();
    // Enables or disables the bid button, which stays disabled during a pause.
    void setTakesBids(bool takesBids);
    void showNotice(const std::string& text);
    // Shows a notice that fades away.
    void showBriefly(const char* key);

    std::string _currency;
    double _smallestStep;
    double _price = 0;
    // Limits of the price: one more than the present one, and what the club can pay, but at least _min.
    double _min = 0;
    double _max = 0;
    std::string _lastingNotice; // the text that setNotice() has set
    bool _takesBids = false; // whether the auction still runs, and Data::enabled was set
    Handle _onMoney;
    Handle _onOwnBid; // shows a notice if the manager's bid was too low to lead
    Handle _onEnd;
    Handle _pause; // runs while pauseBids() keeps the bid button disabled

    Ref<Text> _title;
    Ref<Input> _input;
    Ref<Container> _steps;
    Ref<Button> _bid;
    Ref<Text> _notice;
};

}
