/*
 * Opens the game's screens for the manager's own club by name. SCREENS leads from a name to a
 * function, which often calls squad() or auction() first to get something worth showing. Those two
 * work on the loaded game: squad() changes its players in place, and the slot numbers used in the
 * table rely on which player it puts into which state.
 */
#include "Looks.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/market/CAuction.h"
#include "game/market/CGears.h"
#include "game/market/PremiumPack.h"
#include "game/market/VAuctionsVideoDialog.h"
#include "game/player/VPlayerDialog.h"
#include "game/team/Team.h"
#include "game/tutorial/CTutorial.h"
#include "services/payment/PaymentItem.h"

namespace looks {

static CUI& screens() { return *G::game().cui; }

// Returns players in different states: rested, tired, injured, about to stop, with points to spend.
static const std::vector<Ref<Player>>& squad()
{
    // The game's own players are changed, not copies. Slots 0 to 4 have to exist here, and
    // auction() also needs slot 5 when the game has no auction. Each call sets the values anew, so
    // the injury again ends 2.2 hours from now.
    const auto& players = G::game().team->players;
    players[1]->energy = 47;
    players[2]->injuryTime = TimeUtils::now() + 2.2 * C::HOUR;
    // One year below the limit, after its fraction has been cut off.
    players[3]->age = int(C::PLAYER_MAX_AGE()) - 1;
    players[0]->training = 2.3;
    players[4]->training = 0.75;
    return players;
}

static Ref<Auction> auction()
{
    const auto& auctions = G::game().cauction->auctions;
    // Prefers the first auction that the game has loaded. If there is none, it makes one for the
    // sixth player, whom squad() leaves unchanged.
    return auctions.empty() ? make<Auction>(squad()[5], 120) : auctions[0];
}

static void showOffer()
{
    auto& team = *G::game().team;
    // Writes into the pack of the loaded team, which therefore has to exist, because
    // showPremiumPack() is given no pack.
    auto& pack = *team.premiumPack;
    pack.item = make<PaymentItem>();
    pack.item->price = "$4.99";
    pack.item->quantity = 300;
    pack.item->bonus = 60;
    pack.playerPost = "QB";
    pack.playerQuality = 62;
    pack.playerAge = 18;
    pack.playerSalary = 78200;
    pack.money = 250000;
    pack.leagueLevel = 1;
    team.premiumPackTime = TimeUtils::now() + 27 * C::HOUR;
    screens().showPremiumPack();
}

static void showVideo()
{
    const auto dialog = screens().getDialog<VAuctionsVideoDialog>();
    dialog->setup({ .team = G::game().team, .showVideoFn = [] { } });
    dialog->resize(450, 450);
    screens().showDialog(dialog, false);
}

// Slot 0 has points to spend, 1 is tired, 2 is injured and 3 is about to stop. Entries such as
// "training" call squad() just for these changes and drop its result; the comma makes sure that it
// runs before the screen opens. The functions cannot capture anything, since the map holds plain
// function pointers.
static const std::map<std::string, void (*)()> SCREENS {
    { "player", [] { screens().showPlayer(squad()[3]); } },
    { "player-skills", [] { screens().showPlayer(squad()[0], 1); } },
    { "player-tired", [] { screens().showPlayer(squad()[1], VPlayerDialog::TAB_HEALTH); } },
    { "player-injured", [] { screens().showPlayer(squad()[2], VPlayerDialog::TAB_HEALTH); } },
    { "player-sale", [] { screens().showPlayer(squad()[0], VPlayerDialog::TAB_AUCTION); } },
    { "player-auction",
        [] {
            // Kept in a variable, so that the player, the current auction and both entries of the
            // list belong together.
            const auto sold = auction();
            screens().showPlayer(sold->player, VPlayerDialog::TAB_AUCTION, sold, { sold, sold });
        } },
    { "team",
        [] {
            // An auction without a leading team opens nothing, yet showScreen() still returns
            // true.
            if (const auto leader = auction()->team)
                screens().showTeam(leader);
        } },
    { "post", [] { screens().showPlayerPostChange(squad()[0]); } },
    { "quality", [] { screens().showPlayerQualityIncreased(squad()[0]); } },
    { "training", [] { squad(), screens().showTraining(); } },
    { "instant-training", [] { screens().showInstantTraining(); } },
    { "infirmary", [] { squad(), screens().showInfirmary(); } },
    { "finance", [] { screens().showFinances(); } },
    { "market", [] { screens().showAuctions(); } },
    { "video", showVideo },
    { "gear", [] { screens().showGears(0); } },
    { "gear-auctions", [] { screens().showGears(1); } },
    { "gear-shop", [] { screens().showGears(2); } },
    { "gear-offer", [] { screens().showGear(G::game().cgears->gears.at(0), G::game().cgears->gears); } },
    { "shop", [] { screens().showShop("heal"); } },
    { "offer", showOffer },
};

// Opens the screen without the steps of the tutorial, which would lie above it.
bool showScreen(const std::string& name)
{
    // An unknown name returns before the tutorial is touched, so show() can go on to the pages
    // with the game unchanged.
    const auto screen = SCREENS.find(name);
    if (screen == SCREENS.end())
        return false;
    auto& tutorial = *G::game().ctutorial;
    // Steps that are already complete are skipped, so opening a second screen does not complete
    // them again.
    for (const auto* step : { "training", "allocateTraining", "finance", "finance2", "financeWait", "closeView" })
        if (!tutorial.isComplete(step))
            tutorial.complete(step);
    // Comes before the screen is opened, so that no step is left above it.
    tutorial.hide();
    screen->second();
    return true;
}

}
