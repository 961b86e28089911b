/*
 * Opens the dialogs about friends with made-up people. SOCIAL gives show() a function for each
 * name, and these functions build their data from NAMES. Friends, requests and the ranking go
 * through open() to the framework's dialogs, while sharing and clubs are left to the game's own
 * controllers, which use the loaded team and list of friends.
 */
#include "Looks.h"
#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "framework/Member.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameUI.h"
#include "framework/facebook/FacebookRanking.h"
#include "framework/facebook/VMiniGameFacebookFriendsDialog.h"
#include "framework/facebook/VMiniGameFacebookRankingItemRenderer.h"
#include "framework/facebook/VMiniGameFacebookRequestsDialog.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/facebook/CFacebook.h"
#include "game/match/Match.h"
#include "game/team/CTeam.h"
#include "game/team/Team.h"

// The framework's dialogs for friends, in the game's look.
namespace looks {

// Other functions pick from here by fixed numbers, up to 6, so the list must not become shorter
// than seven. The name at 0 appears in the list of friends alone, since the others count from 1.
constexpr const char* NAMES[] { "Ann Lee", "Bob Ray", "Carla de la Vega", "Dmitri Ivanov", "Eve", "Frank Underhill",
    "Gina Torres", "Hugo Weber" };

// Makes new objects on each call, so friends from two calls are different objects even if their
// names are equal.
static std::vector<Ref<FacebookFriend>> friends()
{
    std::vector<Ref<FacebookFriend>> all;
    for (const auto* name : NAMES)
        all.push_back(make<FacebookFriend>(Value { { "name", name }, { "is_app_user", true } }));
    return all;
}

static void open(const Ref<VMiniGameDialog>& dialog) { G::game().ui->showDialog(dialog, true); }

static void openFriends()
{
    const auto dialog = G::theme().createFacebookFriendsDialog();
    dialog->setup({ .items = friends() });
    open(dialog);
}

static void openRequests()
{
    const auto dialog = G::theme().createFacebookRequestsDialog();
    std::vector<Ref<FacebookRequest>> requests;
    for (const auto* kind : { "ask_heals", "send_heals", "ask_invite", "ask_challenge" }) {
        // A copy of the reference, which stays valid when the vector grows.
        const auto request = requests.emplace_back(make<FacebookRequest>());
        request->data = kind;
        // The new request is already counted here, so the first one gets NAMES[1].
        request->fromName = NAMES[requests.size()];
        // Disables the second request, "send_heals", to show that state among enabled ones.
        request->enabled = requests.size() != 2;
    }
    dialog->setup({ .requests = requests });
    open(dialog);
}

static void openShare()
{
    const auto match = make<Match>();
    match->dom = make<MatchTeam>();
    match->ext = make<MatchTeam>();
    // The home side is the loaded club itself; the opponent is made up.
    match->dom->team = G::game().team;
    match->dom->score = 24;
    match->ext->score = 17;
    match->ext->team = make<Team>();
    match->ext->team->setName("Harbor Hawks");
    G::game().cfacebook->shareMatch(match).silent();
}

static void openRanking()
{
    const auto tiles = make<Container>();
    double x = 0;
    for (int place = 1; place <= 4; ++place) {
        const auto item = make<FacebookRankingItem>();
        // The fourth place has no friend, so its tile has to cope with null.
        item->friend_ = place < 4 ? friends()[std::size_t(place)] : nullptr;
        item->position = std::uint32_t(place);
        // Integer division gives 5000, 2500, 1666 and 1250, which falls with the place as a
        // ranking should.
        item->score = 5000 / place;
        const auto tile = G::theme().createFacebookRankingItemRenderer();
        // The second tile is tall and narrow, 80 by 140, to show the other layout. It also sets
        // the height of 140 for the container below.
        tile->resize(place == 2 ? 80 : G::theme().facebookRankingItemWidth, place == 2 ? 140 : 80);
        tile->setData(item);
        tile->setX(x);
        // Moves on by the tile's real width, since the widths differ. The gap after the last tile
        // is counted too.
        x += tile->w() + 10;
        tiles->addChild(tile);
    }
    tiles->resize(x, 140);
    const auto dialog = G::theme().createDialog<VMiniGameDialog>();
    dialog->title->setText("Ranking");
    dialog->addView(tiles, true);
    open(dialog);
}

static void openClubs()
{
    // A reference to the game's own list: the clubs are added behind those it holds and stay there
    // after the dialog has closed.
    auto& clubs = G::game().cteam->friends;
    for (int place = 1; place <= 6; ++place) {
        const auto club = clubs.emplace_back(make<Team>());
        club->teamId = 900 + place;
        club->setName("The " + std::string(NAMES[place]) + " Eleven");
        club->level = 20 - place;
        club->ranking = 40 * place;
        // The fourth club has no friend attached. The others match the name they carry, because
        // place picks both.
        club->facebookFriend = place == 4 ? nullptr : friends()[std::size_t(place)];
    }
    G::game().cui->showFriends();
}

const std::map<std::string, void (*)()> SOCIAL {
    { "friends", openFriends },
    { "requests", openRequests },
    { "share", openShare },
    { "friends-ranking", openRanking },
    { "friends-clubs", openClubs },
};

}
