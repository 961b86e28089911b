/*
 * Runs tables of changes against a test server and compares the open screen with the same screen
 * after a fresh load. The entries of a table run in order in one world, so later ones build on
 * what earlier ones leave. LostChangeTest cuts the answers to a call, while TwoDevicesTest uses a
 * transport that can make the same call from another session first. Both read the screen through
 * ChangesTest as a list of texts. The last test checks that no changing call is left out of the
 * tables.
 */
#include "StartTest.h"
#include "Worlds.h"
#include "core/transport/HttpServer.h"
#include "edition/USCTeam.h"
#include "framework/Member.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameMember.h"
#include "framework/view/VMiniGameDialogConfirm.h"
#include "framework/view/VMiniGameDisplayRoot.h"
#include "game/CReload.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/G.h"
#include "game/achievement/CAchievement.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuilding.h"
#include "game/building/VBuildings.h"
#include "game/challenge/CChallenge.h"
#include "game/guild/CChat.h"
#include "game/guild/CGuild.h"
#include "game/guild/GuildTeam.h"
#include "game/inbox/CMessage.h"
#include "game/market/CAuction.h"
#include "game/market/CGears.h"
#include "game/market/VBid.h"
#include "game/market/VGears.h"
#include "game/match/CMatch.h"
#include "game/player/Player.h"
#include "game/player/VPlayerDialog.h"
#include "game/shell/VMain.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"
#include "game/team/Side.h"
#include "game/tournament/CTournament.h"
#include "game/war/CWar.h"
#include "game/worldcup/CWorldCup.h"
#include "game/worldcup/CWorldCupAuctions.h"
#include "server/guild/Chat.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <set>

// Makes each call that changes something, first while its answer gets lost, and then just after the manager's other
// device has made the same. The open screen must then show the new state.
namespace {

// One step of a table: open shows the screen that has to follow the change, and make starts the
// change and returns its promise. The view in call doesn't own its text, which must therefore
// outlive the step, as the literals in the tables do.
struct Change {
    std::string_view call;
    std::function<void(CUI& ui)> open;
    std::function<Promise<>(CMain& game)> make;
    Millis later = 0ms; // time since the change before

    // Cuts off the method. In "POST /teams/edit" the space is at index 4, so the path is the text
    // from index 5 on, "/teams/edit".
    std::string path() const { return std::string(call.substr(call.find(' ') + 1)); }
};
using Changes = std::vector<Change>;

void map(CUI& ui) { ui.closeViews(false); }
void chat(CUI& ui)
{
    // The chat is to lie over the bare map, so other views are closed first.
    map(ui);
    ui.showChat();
}
void matches(CUI& ui) { ui.showMatchMenu(); }
void schedule(CUI& ui) { ui.showSchedule(); }
void challenges(CUI& ui) { ui.showChallenges(); }
void tournament(CUI& ui) { ui.showTournament(); }
void guilds(CUI& ui) { ui.showGuilds(); }
void war(CUI& ui) { ui.showWar(); }
void formations(CUI& ui) { ui.showStrategies(); }
void plans(CUI& ui) { ui.showStrategyAdvanced(); }
void finances(CUI& ui) { ui.showFinances(); }
void training(CUI& ui) { ui.showTraining(); }
void infirmary(CUI& ui) { ui.showInfirmary(); }
void shop(CUI& ui) { ui.showShop("money"); }
void auctions(CUI& ui) { ui.showAuctions(); }
void gearShop(CUI& ui) { ui.showGears(VGears::SHOP); }

// Returns the club's own list, not a copy. Steps look their players up anew, because the last one
// may have been deleted or put up for sale by an earlier step.
std::vector<Ref<Player>>& squad(CMain& game) { return game.team->players; }
void firstPlayer(CUI& ui) { ui.showPlayer(squad(G::game()).front()); }

// Steps find a plan or play by its place at the end of the list, so they act on whichever is last
// when they run. There has to be one, as back() doesn't check.
Ref<StrategyGroup> plan(CMain& game) { return game.cstrategy->groups.back(); }
Ref<Strategy> play(CMain& game) { return game.cstrategy->getEnabledFormation()->strategies.back(); }
// Needs a snack building in the world. The purchases delete one and then build another, so that
// the steps after them find a stand again.
Ref<Building> stand(CMain& game) { return game.cbuilding->getBuildingsPerType("snack").front(); }

// Returns the first item of a list that has to be loaded.
template <class T> T firstOf(const Promise<std::vector<T>>& list)
{
    // Runs the loop itself. The list has to arrive within this second and have an item, since
    // neither is checked.
    Program::current().loop.advance(1s);
    return list.value().front();
}

Ref<Team> renamed(const Team& club)
{
    // Puts the new name on a separate team, so that the club keeps its own until saveTeam deals
    // with it. The price of renaming has to be copied, as the new team knows nothing of the
    // club's.
    const auto edited = make<Team>();
    edited->me = true;
    edited->setName("Owls");
    edited->country = "fr";
    edited->renamePrice = club.renamePrice;
    return edited;
}

// Swaps a player of the formation with somebody from the bench.
Promise<> substitute(CMain& game, const Team& team)
{
    constexpr auto FORMATION = "A1";
    const auto find = [&](bool plays) {
        const auto fits = [&](const auto& player) {
            // A position of 0 or more means a place in the formation, and a negative one means the
            // bench.
            return (static_cast<USPlayer&>(*player).getPosition(FORMATION) >= 0) == plays;
        };
        // The team needs at least one player of either sort, because the result of the search is
        // dereferenced as it is.
        return static_cast<USPlayer*>(std::ranges::find_if(team.players, fits)->get());
    };
    // The call goes through the club's controller whichever team is given; the team only serves to
    // find the two players.
    return static_cast<USCTeam&>(*game.cteam).swapPlayersUS(find(true), find(false), FORMATION);
}

Promise<> bidByHand(const char* amount)
{
    // The panel is looked for in the dialog on top, so the step's open function must have shown
    // that dialog already.
    auto& panel = *first<VBid>(*G::game().display->root()->layerDialogs.current);
    const auto input = first<Input>(panel);
    input->setText(amount);
    // Setting the text isn't the same as leaving the field, so the blur is signalled by hand
    // before the button is clicked.
    input->signalBlur.dispatch();
    const auto isBid = [](const Button& button) { return button.label() && button.label()->text() == "Bid"; };
    // Hands on the promise behind the click, so that a bid by hand can be awaited like the changes
    // that go through a controller.
    return *first<Button>(panel, isBid)->click();
}

// Changes of the club, in an order in which each is possible.
const Changes OF_CLUB {
    { "POST /teams/edit", schedule, [](CMain& game) { return game.cteam->saveTeam(renamed(*game.team)); } },
    { "POST /teams/salaries", finances, [](CMain& game) { return game.cteam->setSalaries(80); } },
    { "POST /teams/matchBonus", matches, [](CMain& game) { return game.cteam->setMatchBonus(0.5); } },
    { "POST /players", firstPlayer,
        [](CMain& game) {
            squad(game).front()->name = "R. Bear";
            return game.cteam->savePlayer(squad(game).front());
        } },
    { "POST /players/swap", formations, [](CMain& game) { return substitute(game, *game.team); } },
    { "POST /players/post", firstPlayer,
        [](CMain& game) { return game.cteam->changePlayerPost(squad(game).front(), "QB"); } },
    { "DELETE /players", finances, [](CMain& game) { return game.cteam->deletePlayer(squad(game).back()); } },
    { "POST /trainings", training, [](CMain& game) { return game.cteam->startTraining(1, { squad(game).front() }); } },
    { "POST /strategy", plans,
        [](CMain& game) {
            // Registering sends the plan first and its plays after the answer. This step is about
            // the call for the plays, while a test further down loses the answer to the plan's own
            // call.
            const auto plan = game.cstrategy->createStrategyGroup();
            plan->name = "Mine";
            return game.cstrategy->registerStrategyGroup(plan);
        } },
    { "POST /strategy/group", plans,
        [](CMain& game) {
            // Renames whichever plan is last by now, directly on the object that is then saved.
            plan(game)->name = "Yours";
            return game.cstrategy->saveGroup(plan(game));
        } },
    { "POST /strategy", plans,
        [](CMain& game) { return game.cstrategy->saveStrategy(game.cstrategy->createCopy(play(game))); } },
    { "POST /strategy/enable", plans,
        [](CMain& game) { return game.cstrategy->enableStrategy(play(game), !play(game)->enabled); } },
    { "POST /strategy/enable/all", plans,
        [](CMain& game) { return game.cserver->enableStrategies(play(game)->groupId, false); } },
    { "DELETE /strategy", plans, [](CMain& game) { return game.cstrategy->deleteStrategy(play(game)); } },
    { "DELETE /strategy/group", plans, [](CMain& game) { return game.cstrategy->deleteGroup(plan(game)); } },
    { "PUT /auctions", finances, [](CMain& game) { return game.cauction->createAuction(squad(game).back(), 1); } },
    { "POST /challenges/start", challenges,
        [](CMain& game) { return game.cchallenge->startChallenge(game.cchallenge->challenges().front()->team); } },
    { "POST /challenges/change", challenges,
        [](CMain& game) { return game.cchallenge->replaceChallenge(game.cchallenge->challenges().back()); }, 61min },
    { "POST /matches", schedule, [](CMain& game) { return game.cmatch->playMatch(); } },
    { "POST /tournaments", tournament, [](CMain& game) { return game.ctournament->joinTournament(); } },
    { "POST /tournaments/leave", tournament, [](CMain& game) { return game.ctournament->leaveTournament(); } },
    { "PUT /tournaments", tournament, [](CMain& game) { return game.ctournament->createTournament(8, 600000); } },
    { "PUT /guilds", guilds, [](CMain& game) { return game.cguild->createGuild("Night Owls"); } },
    { "POST /chats", chat, [](CMain& game) { return game.cchat->askHeals(); } },
    { "POST /chats", chat, [](CMain& game) { return game.cchat->sendMessage("Hello"); } },
    { "POST /guilds/leave", guilds, [](CMain& game) { return game.cguild->leaveGuild(); } },
    { "POST /guilds/join", guilds,
        [](CMain& game) { return game.cguild->joinGuild(firstOf(game.cguild->loadRecommended())); } },
    { "POST /guilds/leave", war, [](CMain& game) { return game.cguild->leaveGuild(); } },
    // By then the final is over, so that the club may leave even if it has won.
    { "POST /hcup/leave", matches, [](CMain& game) { return game.cserver->leaveHCup(); }, 72h },
};

// Changes that cost gems, money or scout points.
const Changes PURCHASES {
    { "POST /teams/builders", shop, [](CMain& game) { return game.cteam->buyBuilder(); } },
    { "POST /teams/money", shop, [](CMain& game) { return game.cteam->buyMoney(10000); } },
    { "POST /teams/recruiterPoints", shop, [](CMain& game) { return game.cteam->buyRecruiterPoints(1000); } },
    { "POST /teams/heals", shop, [](CMain& game) { return game.cteam->buyHeals(60); } },
    { "POST /premium/pack", finances, [](CMain& game) { return game.cteam->buyPremiumPack(); } },
    { "POST /trainings/premium", training, [](CMain& game) { return game.cteam->premiumTraining(50); } },
    { "POST /trainings/allocate/all", training,
        [](CMain& game) { return game.cteam->allocateTrainingPoints({ squad(game).front() }); } },
    { "POST /trainings/allocate", training,
        [](CMain& game) {
            // Five points go to the same value without waiting in between: four in the loop, and a
            // fifth whose promise stands for the step.
            const auto carac = squad(game)[1]->attackCaracs().front();
            for (int points = 0; points < 4; ++points)
                game.cteam->allocateTrainingPoint(carac);
            return game.cteam->allocateTrainingPoint(carac);
        } },
    // Tires those who get med kits.
    { "POST /trainings", training, [](CMain& game) { return game.cteam->startTraining(2, squad(game)); } },
    { "POST /players/heal", [](CUI& ui) { ui.showPlayer(squad(G::game()).front(), VPlayerDialog::TAB_HEALTH); },
        [](CMain& game) {
            // The training in the step before has tired the squad, so there is something to heal.
            // The number of med kits is worked out from the player's state instead of being fixed.
            const auto player = squad(game).front();
            return game.cteam->healPlayer(player, Team::neededHeals({ player }));
        } },
    { "POST /players/heal/all", infirmary,
        [](CMain& game) { return game.cteam->healPlayers({ squad(game)[1], squad(game)[2] }); } },
    { "POST /auctions/video", auctions, [](CMain& game) { return game.cserver->creditAuctionsVideo(); } },
    { "POST /auctions", auctions,
        [](CMain& game) {
            // Bids 50 above the present value of the last offer. The step by hand takes the first
            // offer, so with more than one on the list the two bids don't meet.
            const auto offer = game.cauction->auctions.back();
            return game.cauction->bid(offer, offer->value + 50);
        } },
    { "POST /auctions", // by hand, in the player's dialog
        [](CUI& ui) {
            const auto& offers = G::game().cauction->auctions;
            ui.showPlayer(offers.front()->player, VPlayerDialog::TAB_AUCTION, offers.front(), offers);
        },
        [](CMain&) { return bidByHand("400"); } },
    { "POST /gears", [](CUI& ui) { ui.showGears(VGears::AUCTIONS); },
        [](CMain& game) {
            const auto offer = game.cgears->gears.back();
            return game.cgears->bid(offer, offer->value + 50);
        } },
    { "POST /gears", [](CUI& ui) { ui.showGear(G::game().cgears->gears.front()); },
        [](CMain&) { return bidByHand("500000"); } },
    { "POST /gears/shop/refresh", gearShop, [](CMain& game) { return game.cgears->refresh(); } },
    { "POST /gears/shop/buy", gearShop, [](CMain& game) { return game.cgears->buyGear(game.cgears->shop.front()); } },
    { "DELETE /buildings", map, [](CMain& game) { return game.cbuilding->deleteBuilding(stand(game)); } },
    { "PUT /buildings", map,
        [](CMain& game) {
            // The step before has deleted a stand, so a slot is empty even if the ground was full.
            auto& grounds = *game.cbuilding;
            return grounds.addBuilding(grounds.getFirstEmptySlot(), grounds.buildingTypes.at("snack"));
        } },
    { "POST /buildings/accelerate", map,
        [](CMain& game) {
            // Relies on the building that the step before has begun. Once it is finished, the
            // stand can be upgraded, and that upgrade is in turn the work that the cancelling step
            // takes back.
            return game.cbuilding->accelerateBuilding(game.cbuilding->getWIPBuildings().front(), false);
        } },
    { "POST /buildings", map, [](CMain& game) { return game.cbuilding->upgradeBuilding(stand(game)); } },
    { "POST /buildings/cancel", map,
        [](CMain& game) { return game.cbuilding->cancelBuilding(game.cbuilding->getWIPBuildings().front()); } },
    { "POST /buildings/pickup", map, [](CMain& game) { return game.cbuilding->pickupBuilding(stand(game)); } },
    { "POST /buildings/swap", map,
        [](CMain& game) {
            return game.cbuilding->swapBuildings(stand(game), game.cbuilding->getBuildingsPerType("shop").front());
        } },
};

// The mates get the ids 5000 to 5020. The club that a later step invites has 5030 and so isn't one
// of them.
constexpr int FIRST_MATE = 5000;

// Makes the manager lead a guild that is large enough for a war. One of its members asks for med kits.
void leadGuild(server::Office& office)
{
    // Builds the basic world first, because the lines after it change the club that it leaves.
    played("city")(office);
    office.club->buildings.pop_back(); // leaves a plot to buy
    office.club->money = 1e8;
    office.club->spectators = 100000; // makes it the first club of its side in a war
    server::Guilds guilds(office);
    const auto guild = guilds.found("Bears");
    guild->renamePrice = 1;
    for (int teamId = FIRST_MATE; teamId < FIRST_MATE + 21; ++teamId)
        guilds.invite(*guild, teamId);
    // The request comes from a mate, so the manager can answer it. The first step in IN_GUILD
    // depends on finding such a message.
    server::Chat(office, *guild).add(FIRST_MATE, server::Chat::HEALS, "", office.now);
}

const Changes IN_GUILD {
    { "POST /chats", chat,
        [](CMain& game) {
            const auto& lines = game.cchat->room.messages;
            return game.cchat->sendHeals(*std::ranges::find_if(lines, &ChatMessage::canContribute));
        } },
    { "POST /chats", chat, [](CMain& game) { return game.cchat->sendMatch(game.cmatch->matches.front()); } },
    { "POST /guilds", guilds,
        [](CMain& game) {
            // Edits a copy and not the guild that the open page shows.
            const auto edited = game.team->guild->clone();
            edited->description = "We run.";
            return game.cguild->saveGuild(edited);
        } },
    { "POST /buildings/position", map,
        [](CMain& game) { return game.cbuilding->unlockPosition(int(game.cbuilding->buildings.size())); } },
    { "POST /guilds/rights", guilds,
        [](CMain& game) { return game.cguild->saveGuildRights(game.team->guild->teams.back(), GuildTeam::ADMIN); } },
    { "POST /guilds/rights", guilds,
        [](CMain& game) { return game.cguild->saveGuildRights(game.team->guild->teams.back(), CGuild::EXCLUDED); } },
    { "POST /guilds/invite", guilds,
        [](CMain& game) { return game.cguild->inviteGuild(game.cteam->handleTeam({ { "teamId", 5030 } }, false)); } },
    { "POST /guilds/war", war, [](CMain& game) { return game.cwar->joinWar(); } },
    { "POST /guilds/war/swap", war,
        [](CMain& game) {
            // The war exists since the step before, which joined it. The swap needs a guild member
            // without a place in it, whom getWarTeam doesn't find, and there must be one, as the
            // search result is dereferenced.
            const auto& war = *game.cwar->war;
            const auto& members = game.team->guild->teams;
            const auto spare
                = std::ranges::find_if(members, [&](const auto& member) { return !war.getWarTeam(member->team()); });
            return game.cwar->swapTeams(war.teams[1], (*spare)->team());
        },
        3min },
    { "POST /guilds/war/match", schedule,
        [](CMain& game) { return game.cwar->playWarMatch(game.cwar->war->opponentTeams.back()->team); }, 12min },
    { "POST /worldcup/auctions", [](CUI& ui) { ui.showWorldCupAuctions(); },
        [](CMain& game) {
            // The national team bids in a market of its own, apart from game.cauction.
            auto& market = *game.cworldcup->cauctions;
            return market.bid(market.auctions.back(), market.auctions.back()->value + 50);
        } },
};

// Can be null in a world without a national team, which loadAll allows for. The helpers below
// don't check it, so their steps need a world such as the one from played("nation").
Ref<Team> nation() { return G::game().cworldcup->team; }
// The national team has its own controllers beside the club's game.cteam and game.cstrategy.
CTeam& nationTeam(CMain& game) { return *game.cworldcup->cteam; }
CStrategy& nationPlans(CMain& game) { return *game.cworldcup->cstrategy; }
void nationTraining(CUI& ui) { ui.showTraining(nation()); }
void nationShop(CUI& ui) { ui.showShop("heal", nation()); }
void nationPlansPage(CUI& ui) { ui.showStrategyAdvanced(nullptr, nation()); }
void nationPlayer(CUI& ui) { ui.showPlayer(nation()->players.front()); }

const Changes OF_NATION {
    { "POST /trainings", nationTraining,
        [](CMain& game) { return nationTeam(game).startTraining(2, { nation()->players.front() }); } },
    { "POST /trainings/premium", nationTraining, [](CMain& game) { return nationTeam(game).premiumTraining(50); } },
    { "POST /trainings/allocate/all", nationTraining,
        [](CMain& game) { return nationTeam(game).allocateTrainingPoints(nation()->players); } },
    { "POST /teams/heals", nationShop, [](CMain& game) { return nationTeam(game).buyHeals(60); } },
    { "POST /players/heal", nationShop,
        [](CMain& game) { return nationTeam(game).healPlayer(nation()->players.front(), 5); } },
    { "POST /players/post", nationPlayer,
        [](CMain& game) { return nationTeam(game).changePlayerPost(nation()->players.front(), "QB"); } },
    { "POST /players/swap", [](CUI& ui) { ui.showStrategies(0, nation()); },
        [](CMain& game) { return substitute(game, *nation()); } },
    { "POST /strategy", nationPlansPage,
        [](CMain& game) {
            auto& plans = nationPlans(game);
            return plans.saveStrategy(plans.createCopy(plans.groups.back()->strategies.back()));
        } },
    { "POST /worldcup/leave", [](CUI& ui) { ui.showWorldCupMenu(); },
        [](CMain& game) { return game.cworldcup->leaveWorldCup(); }, 156h },
};

// Calls that every game makes about its manager and his device.
const std::set<std::string_view> OF_ANY_GAME { "POST /connect", "POST /load", "POST /load/friends", "POST /log/error",
    "POST /linkService", "POST /linkService/reboot", "POST /unlinkService", "POST /pushToken", "POST /save",
    "POST /times" };
// LiveMatchTest makes this call, which is only possible between two downs.
constexpr std::string_view IN_A_MATCH = "POST /matches/selectStrategy";

// Changes that no page shows when it opens. LostAnswersTest and a test below lose their answers.
const Changes UNSEEN {
    { "POST /achievements", guilds,
        [](CMain& game) {
            return game.cachievements->completeAchievement(firstOf(game.cachievements->loadAchievements()));
        } },
    { "POST /messages", guilds,
        [](CMain& game) {
            return game.cmessage->sendMessage("Hello", std::vector { game.team->guild->teams.back()->team() });
        } },
    { "POST /strategy/group/enable", plans,
        [](CMain& game) { return game.cstrategy->enableStrategyGroup(plan(game), false); } },
};

// A world with changes that are possible in it.
struct Course {
    // Ends the name of the parameterized test, where GoogleTest allows only letters, digits and
    // underscores.
    const char* name;
    std::function<void(server::Office&)> world;
    // Refers to one of the tables above instead of copying it, so that a test can recognise UNSEEN
    // by its address.
    const Changes& changes;
};
const Course COURSES[] { { "OfTheClub", played("champion"), OF_CLUB }, { "Purchases", played("champion"), PURCHASES },
    { "OfTheGuild", leadGuild, IN_GUILD }, { "OfTheNationalTeam", played("nation"), OF_NATION },
    { "Unseen", leadGuild, UNSEEN } };

bool isClock(const std::string& text)
{
    // Running times would differ between two looks at the same screen. A colon, an apostrophe or a
    // digit before a final "s" marks one: "12:30", "5'" and "40s" are clocks, but "wins" isn't, as
    // an "n" stands before its "s". A name with an apostrophe is left out of the comparison as
    // well.
    return text.find_first_of(":'") != std::string::npos
        || (text.size() > 1 && text.ends_with('s') && std::isdigit(text[text.size() - 2]));
}

using Texts = std::vector<std::string>;

// Energy and scout points grow while the test looks, so figures may differ by one.
bool isClose(std::string one, std::string other)
{
    if (one == other)
        return true;
    // Leaves bare figures to compare. "1,250" and "1251" become 1250 and 1251 and count as the
    // same, while 1250 and 1252 are too far apart.
    for (auto* const text : { &one, &other })
        std::erase_if(*text, [](char letter) { return letter == ',' || letter == '%'; });
    return std::abs(Value(one).toNumber() - Value(other).toNumber()) <= 1;
}

// Returns the texts that only one of the two lists has.
Texts difference(const Texts& now, Texts then)
{
    // Each text can be matched only once, because a match is taken out of the second list, which
    // is a copy for this reason. Two texts "A" against a single one leave "+ A". The order of the
    // texts doesn't count.
    Texts all;
    for (const auto& text : now) {
        const auto same = std::ranges::find_if(then, [&](const auto& other) { return isClose(text, other); });
        // The cast to void gives both branches the same type, as erase returns an iterator and
        // push_back nothing.
        same == then.end() ? all.push_back("+ " + text) : void(then.erase(same));
    }
    // What is left here has found no partner.
    for (const auto& text : then)
        all.push_back("- " + text);
    return all;
}

// Starts a game in a given world and turns its screen into a list of texts that can be compared.
// Tests call showAnew before a change and shown after it; the first remembers the dialog that the
// second leaves open.
struct ChangesTest : ShownStartTest {
    explicit ChangesTest(std::function<void(server::Office&)> world)
    {
        // The world has to be in place before start() lets the game load from it.
        host.world = std::move(world);
        start();
        main().config.at("data").set("matchBonus", 0.5);
        program.loop.advance(2s);
    }
    // Collects the shown texts except clocks, the disabled buttons, and the buildings on the map.
    static void read(const DisplayObject& object, Texts& texts)
    {
        // A hidden object is passed over with all that it contains.
        if (!object.visible())
            return;
        if (const auto* slot = dynamic_cast<const VBuilding*>(&object))
            texts.push_back(slot->building()->toString());
        // The checks don't exclude one another: a building or button adds an entry of its own, and
        // what it contains is read as well if it is a group.
        if (const auto* button = dynamic_cast<const Button*>(&object); button && !button->enabled())
            texts.push_back("disabled");
        if (const auto* box = dynamic_cast<const TextBox*>(&object); box && !isClock(box->text()))
            texts.push_back(box->text());
        else if (const auto* group = dynamic_cast<const Group*>(&object))
            for (const auto& child : group->children()) {
                // All matches: a list of them opens at the next one, and then stays where it is.
                auto* const list = dynamic_cast<ListOf<Match>*>(child.get());
                const double height = list ? list->h() : 0;
                // Makes the list as high as its content while it is read, so that the rows count
                // wherever it is scrolled to. It doesn't get lower than it was, and its old height
                // is put back right after.
                if (list)
                    list->setH(std::max(height, list->contentH()));
                read(*child, texts);
                if (list)
                    list->setH(height);
            }
    }
    // Agrees to the question that the game asks first. Returns whether there is one.
    bool accept()
    {
        // The question needs a moment to appear before it can be looked for.
        program.loop.advance(500ms);
        auto& dialogs = main().display->root()->layerDialogs;
        if (!dialogs.current)
            return false;
        // A confirm dialog gives its button directly. In another dialog, a button named "accept"
        // is looked for. If there is none, the dialog is merely the screen of the change, such as
        // that of a player, and nothing was asked.
        const auto* const question = dynamic_cast<VMiniGameDialogConfirm*>(dialogs.current.get());
        const auto* const yes = question
            ? question->accept.get()
            : first<Button>(*dialogs.current, [](const Button& button) { return button.name() == "accept"; });
        if (yes)
            yes->click();
        return yes;
    }
    Texts shown()
    {
        auto& dialogs = main().display->root()->layerDialogs;
        // Closes what has come up over the screen since, but keeps the dialog that showAnew has
        // opened. The loop runs over a copy, since hiding a dialog changes the original list.
        for (const auto& view : std::vector(dialogs.views))
            if (view != _opened)
                main().cui->hideDialog(static_cast<VMiniGameDialog*>(view.get()));
        program.loop.advance(1s);
        Texts texts;
        read(main().cui->main->map, texts);
        read(main().cui->main->views, texts);
        read(dialogs, texts);
        return texts;
    }
    // Lets time pass while the game is left alone.
    void wait(Millis time)
    {
        // Jumps ahead instead of running the loop through the whole time, which can be as long as
        // 156 h. What has happened meanwhile is then loaded at once.
        program.clock.moveTo(program.clock.elapsed() + time);
        loadAll();
        program.loop.advance(3s);
    }
    Texts showAnew(const Change& change)
    {
        main().cui->hideAllDialogs();
        main().cui->closeViews(false);
        change.open(*main().cui);
        program.loop.advance(2s);
        // Noted only after the dialog has had time to open, and before shown(), which would
        // otherwise close it. It stays empty if the screen is no dialog.
        _opened = main().display->root()->layerDialogs.current;
        return shown();
    }
    void loadAll()
    {
        // The complement of None stands for all areas. The national team is a side of its own and
        // needs a second reload, but only if there is one.
        main().creload->reload(~Area::None, Side::of(main()));
        if (const auto nation = main().cworldcup->team)
            main().creload->reload(Area::Team | Area::Plans, Side::of(main(), nation));
        program.loop.advance(1s);
    }

private:
    ViewStack::View _opened; // the dialog that the change is made in, if any
};

// Lets the server carry out a change while the game doesn't get the answer, so that the game has
// to find out by itself what has become of it.
struct LostChangeTest : ChangesTest {
    explicit LostChangeTest(std::function<void(server::Office&)> world = played("champion"))
        : ChangesTest(std::move(world))
    {
    }
    // Expects the open screen to show the same as when everything is loaded and the screen opened again.
    void expectUpToDate(const Changes& changes)
    {
        for (const auto& change : changes) {
            SCOPED_TRACE(change.call);
            if (change.later > 0s)
                wait(change.later);
            // Kept for the last check of the round. Without it, a step that changes nothing on its
            // screen would pass.
            const auto before = showAnew(change);
            // Comes before the troubles are set, so that a list which the step loads first through
            // firstOf still arrives. The call itself is answered only when the loop runs below.
            const auto made = change.make(main());
            // The answer to the repeated call gets lost, too, and so do the first two answers about the club.
            for (const auto& path : { change.path(), std::string("/teams") })
                host.cause({ .path = path, .times = 2, .reply = server::Trouble::Cut });
            // Some purchases wait for the manager's consent. If nothing is asked, this only lets
            // half a second pass.
            accept();
            program.loop.advance(7s);
            // Ends the troubles before the comparison, because loadAll and showAnew need their
            // answers.
            host.endTroubles();
            // A rejected promise is completed, too; only one that is still open fails here.
            EXPECT_TRUE(made.completed());
            // Read before anything is loaded anew, so it holds what the game has found out by
            // itself.
            const auto followed = shown();
            loadAll();
            EXPECT_EQ(difference(followed, showAnew(change)), Texts());
            EXPECT_NE(difference(followed, before), Texts()) << "nothing was changed";
        }
    }
};

// Only compares tables, so it takes no world and leaves the game unstarted.
struct LostCallsTest : StartTest { };

// TEST_F makes its fixture without arguments, so another world needs a class of its own.
struct LostNationTest : LostChangeTest {
    LostNationTest()
        : LostChangeTest(played("nation"))
    {
    }
};

struct LostGuildTest : LostChangeTest {
    LostGuildTest()
        : LostChangeTest(leadGuild)
    {
    }
};

// Passes the game's calls on, and makes calls as the manager's other device.
struct Line : HttpServer {
    // Takes the settings of the transport that it replaces. The other device's transport gets only
    // the address, and none of the default parameters that belong to the game.
    Line(const HttpServer& former, std::string loginCode)
        : HttpServer(former.url, former.defaultParams)
        , other(make<HttpServer>(former.url))
        , code(std::move(loginCode))
    {
        amf = former.amf;
    }
    // Holds the game's call back until the other device has finished the same one, so that the
    // server gets the game's call when the change has already been made.
    Promise<Value> request(
        std::string method, std::string uri, Value params, Millis timeout, bool root, bool verbose) override
    {
        const auto call = method + " " + uri;
        logIns += call == "POST /connect";
        if (call == doubled) {
            // Cleared before the wait, so that a repeated call isn't doubled again meanwhile. The
            // empty name matches no call, and it shows the test that the awaited one was made.
            doubled.clear();
            co_await actElsewhere(method, uri, params);
            // Runs exactly between the two calls, when only the other device has paid.
            onDoubled();
        }
        co_return co_await HttpServer::request(method, uri, params, timeout, root, verbose);
    }
    // The other device's session ends whenever the game changes something, so it logs in for each call.
    Promise<> actElsewhere(std::string method, std::string path, Value fields)
    {
        const Value me = co_await other->request("POST", "/connect", Value::record({ { "c", code } }));
        // The fields may be those of the game's own call, so the id of the new session is put in
        // their place for the other device.
        fields.set("sid", me["sid"]);
        co_await other->request(method, path, fields, 0ms, true);
    }
    const Ref<HttpServer> other;
    const std::string code;
    int logIns = 0; // of the game
    // The other device makes the next call of this name, too, just before the game.
    std::string doubled;
    Fn<void()> onDoubled;
};

struct TwoDevicesTest : ChangesTest {
    // The world is captured by value, because the host keeps the function after the argument is
    // gone.
    explicit TwoDevicesTest(const std::function<void(server::Office&)>& world = leadGuild)
        : ChangesTest([world](server::Office& office) {
            world(office);
            office.earnGems(5000); // for two purchases of each kind
        })
        , line(make<Line>(*game().server->http, game().member->me->c))
    {
        // The base class has started the game by now, so the line can copy the settings of a
        // transport in use.
        game().server->http = line;
    }
    // Makes a call on the other device. Then the manager comes back to this one.
    void actElsewhere(std::string method, std::string path, Value fields)
    {
        // Nobody waits for this promise, so the second after it has to be enough for both the
        // log-in and the call.
        line->actElsewhere(std::move(method), std::move(path), std::move(fields));
        program.loop.advance(1s);
        // Tells the game that its device is in use again, and gives it two seconds to catch up
        // with the server.
        main().external().device->signalActivated.dispatch();
        program.loop.advance(2s);
    }
    // Read from the server's store and not from the game, so that it tells what was really paid.
    double gems() { return host.store().load("member", game().memberId())["premium"].number(); }
    // What the manager has: gems, money, med kits and scout points.
    std::array<double, 4> purse()
    {
        const Value club = host.store().load("club", toText(main().team->teamId));
        return { gems(), club["money"].number(), club["heals"].number(), club["recruiterPoints"].number() };
    }
    const Ref<Line> line;
};

struct DoneTwiceTest : TwoDevicesTest, testing::WithParamInterface<Course> {
    // GoogleTest sets the parameter before it makes the fixture, so GetParam() can already be used
    // here.
    DoneTwiceTest()
        : TwoDevicesTest(GetParam().world)
    {
    }
};

}

TEST_F(LostChangeTest, ShowsChangesOfTheClub) { expectUpToDate(OF_CLUB); }
TEST_F(LostChangeTest, ShowsPurchases) { expectUpToDate(PURCHASES); }
TEST_F(LostGuildTest, ShowsChangesOfTheGuild) { expectUpToDate(IN_GUILD); }
TEST_F(LostNationTest, ShowsChangesOfTheNationalTeam) { expectUpToDate(OF_NATION); }

// The plays of a new plan are sent after the answer, so a plan whose answer is lost has none.
TEST_F(LostChangeTest, RemovesAPlanWithoutPlays)
{
    const Change change { "POST /strategy/group", plans, [](CMain& game) {
                             const auto plan = game.cstrategy->createStrategyGroup();
                             plan->name = "Mine";
                             return game.cstrategy->registerStrategyGroup(plan);
                         } };
    const auto before = showAnew(change);
    const auto made = change.make(main());
    for (const auto& path : { change.path(), std::string("/strategy") })
        host.cause({ .path = path, .times = 2, .reply = server::Trouble::Cut });
    program.loop.advance(7s);
    host.endTroubles();
    EXPECT_TRUE(made.completed());
    // Here the screen must look as it did before, unlike in expectUpToDate, because a plan without
    // its plays must not stay.
    EXPECT_EQ(difference(shown(), before), Texts());
    // For a while, the plan may be one that another device is saving.
    program.loop.advance(11min);
    main().cstrategy->loadStrategies();
    program.loop.advance(1s);
    const Value club = host.store().load("club", toText(main().team->teamId));
    // Compares with the store, as a plan that the game merely hides would still be counted there.
    EXPECT_EQ(club["plans"]["groups"].size(), main().cstrategy->groups.size());
}

// No page shows which plan is enabled.
TEST_F(LostChangeTest, EnablesThePlanThatTheServerHasEnabled)
{
    auto& plans = *main().cstrategy;
    const auto plan = plans.createStrategyGroup();
    plan->name = "Mine";
    plans.registerStrategyGroup(plan);
    program.loop.advance(2s);
    // If the new plan were enabled already, the last check would prove nothing.
    ASSERT_NE(plans.getEnabledFormation(), plan);
    plans.enableStrategyGroup(plan, true).silent();
    host.cause({ .path = "/strategy/group/enable", .times = 2, .reply = server::Trouble::Cut });
    program.loop.advance(7s);
    EXPECT_EQ(plans.getEnabledFormation(), plan);
}

// The manager does the same on two devices, before the second one knows.
TEST_P(DoneTwiceTest, NothingIsPaidTwiceUnaskedOrUndone)
{
    for (const auto& change : GetParam().changes) {
        SCOPED_TRACE(change.call);
        if (change.later > 0s)
            wait(change.later);
        const auto before = showAnew(change);
        const auto start = purse();
        // Stays equal to the start unless the line makes the doubled call, which is checked below.
        auto middle = start;
        // Refers to the variables of this round, so it has to be set anew in each.
        line->onDoubled = [&] { middle = purse(); };
        // Set only once the screen is open, so that no call made while opening it can use it up.
        line->doubled = change.call;
        line->logIns = 0;
        const auto made = change.make(main());
        const bool isAsked = accept();
        game().member->me->data.set("last", std::string(change.call)); // saved behind the change
        const auto saved = game().save();
        program.loop.advance(3s);
        EXPECT_EQ(line->doubled, "") << "the call wasn't made";
        // The other device's log-in has ended the game's session. The change and the save behind
        // it both need a new one, but they must share a single log-in.
        EXPECT_EQ(line->logIns, 1);
        EXPECT_TRUE(saved.resolved());
        EXPECT_TRUE(made.completed());
        // The game may refuse a change that has been made already, but only with an error that it
        // can explain to the manager.
        if (made.rejected())
            EXPECT_TRUE(game().errors->isExplained(made.failure())) << made.failure().toString();
        const auto end = purse();
        // Say the manager starts with 100 gems and the other device pays 20, so that middle is 80.
        // If the game pays as well, end is 60 and the loss is 20. That is allowed only after a
        // question, with the other device's price of 20 as the limit; unasked, the limit is 0. It
        // is also 0 for what has grown, such as bought money.
        for (std::size_t at = 0; at < end.size(); ++at)
            EXPECT_LE(middle[at] - end[at], isAsked ? std::max(start[at] - middle[at], 0.0) : 0) << at;
        const auto followed = shown();
        loadAll();
        EXPECT_EQ(difference(followed, showAnew(change)), Texts());
        // An equal screen is expected for the changes that no page shows.
        if (&GetParam().changes != &UNSEEN)
            EXPECT_NE(difference(followed, before), Texts()) << "it was undone";
    }
}
INSTANTIATE_TEST_SUITE_P(, DoneTwiceTest, testing::ValuesIn(COURSES), [](const auto& info) { return info.param.name; });

TEST_F(TwoDevicesTest, AnOpenQuestionChargesNothingForWhatWasDoneElsewhere)
{
    // Begins the work that the third case accelerates.
    main().cbuilding->upgradeBuilding(stand(main()));
    program.loop.advance(1s);
    const Value work { { "buildingId", stand(main())->buildingId } };
    const Value post { { "playerId", squad(main()).front()->playerId }, { "post", "QB" } };
    const struct {
        std::string path;
        Value fields;
        std::function<Promise<>()> make;
    } cases[] {
        { "/teams/builders", Value::record(), [&] { return main().cteam->buyBuilder(); } },
        { "/players/post", post, [&] { return main().cteam->changePlayerPost(squad(main()).front(), "QB"); } },
        { "/buildings/accelerate", work, [&] { return main().cbuilding->accelerateBuilding(stand(main())); } },
    };
    // The order is what counts: the question opens here, the other device then pays for the same,
    // and only after that does the manager agree. His consent must cost nothing more, and the gems
    // known to the game must match those in the store.
    for (const auto& [path, fields, make] : cases) {
        const auto made = make();
        program.loop.advance(1s);
        const double before = gems();
        actElsewhere("POST", path, fields);
        const double left = gems();
        // Shows that the other device has really paid, without which the equal sums below would
        // mean nothing.
        EXPECT_LT(left, before) << path;
        EXPECT_TRUE(accept()) << path;
        program.loop.advance(1s);
        EXPECT_TRUE(made.completed()) << path;
        EXPECT_EQ(gems(), left) << path;
        EXPECT_EQ(main().team->premium(), left) << path;
        main().cui->hideAllDialogs();
    }
}

TEST_F(TwoDevicesTest, AnOpenUpgradeShowsThePresentPrice)
{
    const auto building = stand(main());
    main().cui->showBuildingUpgrade(building);
    program.loop.advance(1s);
    // Worked out anew each time it is called, so that it follows the building, while the text kept
    // in former doesn't.
    const auto price = [&] { return game().lang.number(building->upgradeCost()); };
    const auto former = price();
    EXPECT_TRUE(find(window.stage(), former));
    const Value work { { "buildingId", building->buildingId } };
    host.callAs(game().memberId(), "POST /buildings", work); // the game only hears of the end of the work
    actElsewhere("POST", "/buildings/accelerate", work);
    EXPECT_TRUE(main().display->root()->layerDialogs.current);
    // With an unchanged price, finding it on the stage would prove nothing.
    ASSERT_NE(price(), former);
    EXPECT_TRUE(find(window.stage(), price()));
}

// On a slow line, the manager opens it again before his order is accepted.
TEST_F(TwoDevicesTest, WhatIsOrderedCannotBeOrderedAgain)
{
    auto& grounds = *main().cbuilding;
    const auto plot = grounds.getBuildingsPerType("shop").front();
    // Kept because the plot loses its building before the same type is built there again.
    const auto type = plot->type;
    const auto isOpen = [&] { return bool(main().display->root()->layerDialogs.current); };
    main().cui->showBuildingUpgrade(plot);
    EXPECT_TRUE(isOpen());
    // The order is given while the dialog is open, and the dialog must then close by itself.
    grounds.upgradeBuilding(plot);
    program.loop.advance(1s);
    EXPECT_FALSE(isOpen());
    // Empties the plot for the second half, which repeats the check with the dialog for a new
    // building.
    grounds.cancelBuilding(plot);
    grounds.deleteBuilding(plot);
    program.loop.advance(1s);
    main().cui->showBuildingAdd(plot);
    EXPECT_TRUE(isOpen());
    grounds.addBuilding(plot, type);
    program.loop.advance(1s);
    EXPECT_FALSE(isOpen());
}

TEST_F(LostCallsTest, EveryCallThatChangesSomethingIsTested)
{
    std::set<std::string_view> tried { IN_A_MATCH };
    for (const auto& course : COURSES)
        for (const auto& change : course.changes)
            tried.insert(change.call);
    // Calls that begin with GET count as reading and need no step. Any other call that is new to
    // the server fails here until it stands in a table or among the exceptions.
    for (const auto& [call, row] : host.calls())
        EXPECT_TRUE(call.starts_with("GET") || OF_ANY_GAME.contains(call) || tried.contains(call)) << call;
}
