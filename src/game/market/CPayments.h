#pragma once

#include "framework/MiniGamePayments.h"
#include "game/Forward.h"

namespace game {

// Purchases of the club manager beside premium currency: special offers to a club, and scout points for watching
// videos.
class CPayments : public MiniGamePayments {
public:
    explicit CPayments(CMain& root);

    // Finds the store's item for the club's special offer, and fills in what the offer lacks. Without such an item, the
    // offer's item is null.
    Promise<> getPremiumPackItem();
    Promise<> buyPremiumPack();

    // Returns whether the club may watch one more video for scout points. A search may still find none.
    bool videoAvailable() const;
    // Searches for a video and returns whether there is one to show. Fails unless videoAvailable().
    Promise<bool> getVideo(std::string placement) override;
    Promise<> showAuctionsVideo();

protected:
    Promise<> confirmPurchase() override;

private:
    CMain& _cmain;
    std::optional<int> _formerPremium; // the balance before a purchase, until the server has confirmed the new one
};

}
