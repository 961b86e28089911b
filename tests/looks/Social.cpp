#include "Looks.h"
#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "framework/Member.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameUI.h"
#include "framework/chat/VMiniGameChat.h"
#include "framework/facebook/FacebookRanking.h"
#include "framework/facebook/VMiniGameFacebookFriendsDialog.h"
#include "framework/facebook/VMiniGameFacebookRankingItemRenderer.h"
#include "framework/facebook/VMiniGameFacebookRequestsDialog.h"
#include "framework/guild/MiniGameGuilds.h"
#include "framework/guild/VMiniGameGuildRequestList.h"
#include "framework/inbox/MiniGameMessages.h"
#include "framework/inbox/VMiniGameInbox.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/facebook/CFacebook.h"
#include "game/match/Match.h"
#include "game/team/CTeam.h"
#include "game/team/Team.h"

// What the framework offers games for friends, letters, guilds and chats, in this game's look.
namespace looks {

constexpr const char* NAMES[] { "Ann Lee", "Bob Ray", "Carla de la Vega", "Dmitri Ivanov", "Eve", "Frank Underhill",
    "Gina Torres", "Hugo Weber" };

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
        const auto request = requests.emplace_back(make<FacebookRequest>());
        request->data = kind;
        request->fromName = NAMES[requests.size()];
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
        item->friend_ = place < 4 ? friends()[std::size_t(place)] : nullptr;
        item->position = std::uint32_t(place);
        item->score = 5000 / place;
        const auto tile = G::theme().createFacebookRankingItemRenderer();
        tile->resize(place == 2 ? 80 : G::theme().facebookRankingItemWidth, place == 2 ? 140 : 80);
        tile->setData(item);
        tile->setX(x);
        x += tile->w() + 10;
        tiles->addChild(tile);
    }
    tiles->resize(x, 140);
    open(G::theme().createViewDialog("ranking", "Ranking", tiles, true));
}

static Ref<MiniGameInboxMessage> letter(int number)
{
    const auto made = make<MiniGameInboxMessage>();
    made->from = number == 2 ? nullptr : make<MiniGameInboxRecipient>("1", NAMES[number]);
    made->to = { make<MiniGameInboxRecipient>("2", "Gina Torres"), make<MiniGameInboxRecipient>("3", "Hugo Weber") };
    made->date = TimeUtils::now();
    made->isNew = number % 2 == 0;
    made->setTitle(number == 2 ? "The server will rest tonight" : "Practice on Sunday");
    made->setText("Hello everybody,\n\nwe meet at nine in front of the stadium. Bring your own water.\n\nSee you!");
    return made;
}

static void openInbox(bool reads)
{
    auto& game = G::game();
    game.member->me->inbox->messages = { letter(0), letter(1), letter(2), letter(3) };
    const auto view = game.theme().createInbox();
    view->setup({ .member = game.member->me });
    open(game.theme().createViewDialog("inbox", game.lang.t("lib.inbox.title"), view));
    if (reads)
        view->showMessage(letter(0));
}

static Ref<MiniGameGuild> guild()
{
    const auto made = make<MiniGameGuild>();
    made->name = "Night Owls";
    made->description = "We play late.";
    for (const auto* name : NAMES) {
        const auto member = make<MiniGameGuildMember>();
        member->memberId = name;
        member->pseudo = name;
        member->points = 1200;
        made->requests.push_back(member);
    }
    return made;
}

static void openCandidates()
{
    const auto list = G::theme().createGuildRequestList();
    list->setup({ .requests = guild()->requests });
    open(G::theme().createViewDialog("guilds.requests", G::lang().t("lib.guilds.request.list"), list, true));
}

static void openChat()
{
    const auto room = make<MiniGameChat>();
    for (std::size_t at = 0; at < 8; ++at) {
        const auto item = at % 3 == 2 ? Ref<MiniGameChatItem>(make<MiniGameChatEventGuild>())
                                      : Ref<MiniGameChatItem>(make<MiniGameChatMessage>());
        item->pseudo = NAMES[at];
        item->setT(-60000);
        item->setType(at % 3 == 2 ? "guild.join" : "");
        item->m = at % 2 ? "Anybody up for a match?"
                         : "I have read that the new stadium of the Hawks holds more than "
                           "sixty thousand people. I must see that!";
        room->items.push_back(item);
    }
    const auto view = G::theme().createChat();
    open(G::theme().createViewDialog("chat", "Chat", view));
    view->setup({ .chat = room });
}

static void openClubs()
{
    auto& clubs = G::game().cteam->friends;
    for (int place = 1; place <= 6; ++place) {
        const auto club = clubs.emplace_back(make<Team>());
        club->teamId = 900 + place;
        club->setName("The " + std::string(NAMES[place]) + " Eleven");
        club->level = 20 - place;
        club->ranking = 40 * place;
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
    { "letters", [] { openInbox(false); } },
    { "letter-read", [] { openInbox(true); } },
    { "letter-new", [] { G::game().messages->showNewMessage({ make<MiniGameInboxRecipient>("1", "Ann Lee") }); } },
    { "guild-form", [] { make<MiniGameGuilds>(G::game())->showCreate().silent(); } },
    { "guild-member", [] { make<MiniGameGuilds>(G::game())->showMemberEdit(guild()->requests[1]).silent(); } },
    { "guild-requests", openCandidates },
    { "members-chat", openChat },
};

}
