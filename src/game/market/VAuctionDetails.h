#pragma once

#include "game/Forward.h"
#include "ui/IconLabel.h"
#include "ui/Timer.h"

namespace game {

// How an auction stands for the manager.
class VAuctionDetails : public Container {
public:
    // The picture is that of what clubs pay with; the text stands there after the end.
    explicit VAuctionDetails(std::string icon = "icon_recruiterPoints", std::string ended = {})
        : _icon(std::move(icon))
        , _ended(std::move(ended))
    {
    }

    void setup(const Ref<Offer>& offer);

protected:
    void construct() override;

private:
    void showState(const Offer& offer);
    IconLabel* addRow(const std::string& name, const std::string& icon = {});

    const std::string _icon;
    const std::string _ended;
    Text* _state = nullptr;
    IconLabel* _highestBidder = nullptr;
    IconLabel* _maxOffer = nullptr; // the manager's own
    IconLabel* _currentOffer = nullptr;
    Ref<Timer> _timer;
    Handle _onEnd;
};

}
