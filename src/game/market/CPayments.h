#pragma once

#include "framework/MiniGamePayments.h"
#include "game/Forward.h"

namespace game {

// Purchases of the club manager beside premium currency: special offers to a club, and scout points for watching
// videos.
class CPayments : public MiniGamePayments {
public:
    explicit CPayments(CMain& root);

    // Finds the store's item for the club's special offer, and fills in what the offer lacks.
    Promise<> getPremiumPackItem();
    Promise<> buyPremiumPack();

    // Returns whether a video is ready and the club may watch one more for scout points.
    bool videoAvailable() const;
    Promise<bool> getVideo(std::string placement) override;
    Promise<> showAuctionsVideo();

protected:
    Promise<> confirmPurchase() override;

private:
    CMain& _cmain;
    std::optional<int> _formerPremium; // the balance before a purchase, until the server has confirmed the new one
};

}
