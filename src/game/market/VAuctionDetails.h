#pragma once

#include "game/Forward.h"
#include "ui/IconLabel.h"
#include "ui/Timer.h"

namespace game {

// Shows the state of an auction, its bids and the time left.
class VAuctionDetails : public Container {
public:
    // `icon` shows what clubs pay with. After the end of the auction, the text `ended` is shown in place of the time
    // left, or by default a word for "finished".
    explicit VAuctionDetails(std::string icon = "icon_recruiterPoints", std::string ended = {})
        : _icon(std::move(icon))
        , _ended(std::move(ended))
    {
    }

    // Call this again whenever the offer changes.
    void setup(const Ref<Offer>& offer);

protected:
    void construct() override;

private:
    void showState(const Offer& offer);
    // Adds a title, and returns the label for its value, which has no icon by default.
    IconLabel* addRow(const std::string& name, const std::string& icon = {});

    const std::string _icon;
    const std::string _ended;
    Text* _state = nullptr;
    IconLabel* _highestBidder = nullptr;
    IconLabel* _maxOffer = nullptr; // the most that the manager bids, or "???" unless his club leads
    IconLabel* _price = nullptr; // the present price, or the least first bid
    Ref<Timer> _timer;
    Handle _onEnd;
};

}
