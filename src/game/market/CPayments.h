#pragma once

#include "framework/MiniGamePayments.h"
#include "game/Forward.h"

namespace game {

// What the club manager sells beside premium currency: special offers to a club, and scout points for videos.
class CPayments : public MiniGamePayments {
public:
    explicit CPayments(CMain& root);

    // Looks for the offer that the club has in the store.
    Promise<> getPremiumPackItem();
    Promise<> buyPremiumPack();

    bool videoAvailable() const;
    Promise<bool> getVideo(std::string placement) override;
    Promise<> showAuctionsVideo();

protected:
    Promise<> confirmPurchase() override;

private:
    CMain& _cmain;
    std::optional<int> _formerPremium; // until the server has told the new balance
};

}
