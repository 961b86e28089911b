#pragma once

#include "framework/MiniGamePayments.h"
#include "game/Forward.h"

namespace game {

// Purchases of the club manager beside premium currency: special offers to a club, and scout points for watching
// videos.
class CPayments : public MiniGamePayments {
public:
    explicit CPayments(CMain& root);

    // Finds the store's item that has the price of the club's special offer, and sets it as the offer's `item`: null if
    // there is none. If the offer doesn't tell the quality or the age of its player, sets usual ones.
    Promise<> getPremiumPackItem();
    Promise<> buyPremiumPack();

    // Returns whether the club may watch one more video for scout points. A search may still find none.
    bool videoAvailable() const;
    // Searches for a video and returns whether there is one to show. Fails unless videoAvailable().
    Promise<bool> getVideo(std::string placement) override;
    // Searches for a video, shows it, and credits the scout points. CUI::showAuctionsVideo() opens the dialog before
    // it.
    Promise<> showAuctionsVideo();

protected:
    Promise<> confirmPurchase() override;

private:
    CMain& _cmain;
    std::optional<int> _formerPremium; // the balance before a purchase, until the server has confirmed the new one
};

}
