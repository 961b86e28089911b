#pragma once

#include "framework/MiniGameUI.h"
#include "game/Forward.h"
#include "game/view/VPage.h"
#include "ui/Action.h"

#include <string_view>

namespace game {

// Opens every screen of the game: pages in the place of the map, with a way back through those before, and dialogs
// above them. What it does for one feature is written in that feature's folder.
class CUI : public MiniGameUI {
public:
    using MiniGameUI::MiniGameUI;

    // Of the large dialogs, and of those that ask one thing.
    static constexpr double defaultDialogW = 800;
    static constexpr double defaultDialogH = 550;
    static constexpr double promptDialogW = 350;
    static constexpr double promptDialogH = 200;

    // The frame of all pages, with the map and the header. Null before init(), and without a display.
    Ref<VMain> main;
    virtual void init();

    // A page comes from getDialog(), goes into the history and shows at once; it is set up when its data is there.
    Promise<> addView(Ref<VPage> view);
    // Back to the map. The tutorial and the advisor look at it then, unless told not to.
    Promise<> closeViews(bool triggerTuto = true);
    // What the back button and the back key do.
    void backToLastView();
    // Elsewhere, unless the manager stays with what he has not saved there.
    std::optional<Promise<>> leavePage(Action way);
    // Escape's way, where nothing lies above the screens. False on the bare map.
    bool leaveScreen();
    // The last page of the history anew, else the map.
    void showLastView();
    // In the place of the page in front, whose data did not come: the manager may try again.
    void showUnloaded();
    // The way back to a page: the operation that showed it, by its name, and how to run it again.
    void addBackFn(std::string_view operation, Fn<void()> again);
    // Forgets its last showing.
    void removeBackFn(std::string_view operation);

    // The one screen of its class, or of the class that the edition has in its place.
    template <class T> Ref<T> getDialog()
    {
        leave(peekDialog<T>().get());
        const auto other = _overridedViews.find(typeid(T));
        if (other == _overridedViews.end())
            return MiniGameUI::getDialog<T>();
        return MiniGameUI::getDialog<T>([&] { return Ref<T>(static_cast<T*>(other->second().get())); });
    }
    // The page of that class, when it is in front; else null.
    template <class T> Ref<T> pageInFront() const
    {
        const auto page = peekDialog<T>();
        return page == _page ? page : nullptr;
    }
    // At most one at a time.
    Ref<VMiniGameDialogMessage> showRawMessage(const std::string& text, const std::string& title = {}) override;
    Promise<> showPendingPopups(bool force = false) override;
    // Resolved once the manager has closed them all.
    Promise<> announced = resolvedWith();

    Ref<VMiniGameOptionsDialog> createOptions(bool all = true) override;
    void addLangOptions(VMiniGameOptionsDialog& dialog) override;
    Promise<> showLangSelect();

    // Ends when the manager agrees to spend that much, else fails with "cancelled". The action has texts of its own.
    virtual Promise<> showPremiumConfirm(int premium, std::string action = {}, Value data = {});
    // The name and the country of the team; true when they are saved.
    virtual Promise<bool> changeTeamInfo();
    Promise<std::string> selectCountry(std::string country);

    // Rewards fly to the counter that shows them.
    void playMoneyFly(const Ref<Building>& from, unsigned quantity = 5);
    void playMoneyFly(const Ref<DisplayObject>& from, unsigned quantity = 5);
    void playPremiumFly();
    void playHealFly(unsigned quantity = 5);
    void playAnimationFly(const Ref<Texture>& texture, const Ref<DisplayObject>& from, const Ref<DisplayObject>& to,
        unsigned quantity = 5);

    // The manager's own map, and that of another club.
    Promise<> showBuildingMap();
    // Shows on the own map what has changed there. A page that covers it stays.
    void refreshBuildingMap();
    Promise<> showFriendBuildingMap(Ref<Team> team);
    void zoomOnBuildingMap();
    // What can be done with a building. It is the selected one as long as that shows.
    Ref<Building> selectedBuilding;
    Promise<> showBuildingActions(Ref<Building> building, bool animation = true);
    Promise<> hideBuildingActions();
    void enableBuildingActions();
    void disableBuildingActions();

    // What can be built on a slot, and the dialogs of one building.
    // Gives the list; null for the first slot, where only a stadium can stand.
    Promise<Ref<VBuildingListDialog>> showBuildingAdd(Ref<Building> slot);
    Promise<Ref<VBuildingListDialog>> showBuildingList(Ref<Building> slot);
    Promise<> showBuildingType(Ref<Building> slot, Ref<BuildingType> type);
    Promise<> showBuildingUpgrade(Ref<Building> building);
    Promise<> showBuildingDetails(Ref<Building> building);
    Promise<> showBuildingUnlockDialog();
    // The screen that a building has of its own; null without one.
    Action openFn(const Building& building);

    // The next match of the club in the header and on the map, and the clock of one that is played.
    void showNextMatch(const Ref<Match>& match);
    void updateNextMatchTimer(double time = NAN);
    // A match to watch: a live one, or a replay with its timeline.
    Promise<> showField(Ref<Field> field, Ref<Timeline> timeline = nullptr, Ref<StatisticMatch> statistics = nullptr);
    // Its page, when it is in front and shows that field; else null.
    Ref<VPage> matchPage(const Field& field) const;
    Promise<> showMatchSummary(Ref<Match> match, Value replay = {}, Ref<StatisticMatch> statistics = nullptr);

    // Asks before a tired team plays, and before a bonus is paid.
    Promise<> trainingMatchConfirm(bool bonus = true);

    // To draw a play; leaving without saving it changes nothing.
    Promise<> showStrategyEditor(Ref<Strategy> strategy, Ref<Team> team = nullptr);
    // A new one for it.
    virtual Promise<Ref<Strategy>> createStrategy(Ref<StrategyGroup> group, Ref<Team> team);

    // The manager's guild, or the list of those that he may join.
    Promise<> showGuilds();
    Promise<> showGuildsRanking(std::string rankingType = {});
    Promise<> showGuildsRecommended();
    Promise<> showGuildsList(int tab = 1, std::string rankingType = {});
    Promise<> showGuild(Ref<Guild> guild);
    Promise<> showGuildEditor(Ref<Guild> guild);
    // Gives the name that the manager writes, for a new guild without one.
    Promise<std::string> renameGuild(Ref<Guild> guild, std::string name = {});
    Promise<> showGuildRightDialog(Ref<GuildTeam> guildTeam);
    Promise<> showHelpGuild();
    // That of his guild. It shows anew, unless the manager comes back to it.
    Promise<> showWar(bool reset = true);
    // The member who fights in the place of that one; fails with "cancelled" when the manager closes it.
    Promise<Ref<Team>> showWarSubstitutes(Ref<WarTeam> warTeam);
    // All that there is help for.
    Promise<> showHelp();
    // One topic. Its button leads to all of them.
    Promise<> showHelp(HelpTopic topic);
    Promise<> showHelpMatch();
    virtual Promise<> showHelpStrategy();

    // What the manager has reached: goals with their rewards, his records, and his place among all clubs.
    Promise<> showAchievements(unsigned tab = 0);
    Promise<> showRanking();
    Promise<> showRecords(Ref<Team> team);

    // What the maker of the game has to tell, however often the manager has read it.
    Promise<> showNews();

    // The inbox, and a letter to the guild: to one member when it answers him.
    Promise<> showMessages();
    Promise<> showSendMessage(int teamId = 0);

    // The guild's chat beside the map: what is new comes while it is open.
    void setupChat();
    void showChat();
    void hideChat();

    // The way to all kinds of matches. Lists are those of the manager's own club, unless given another one.
    Promise<Ref<VMatchMenu>> showMatchMenu();
    Promise<> showSchedule(Ref<Team> team = nullptr);
    Promise<> showRunningMatches();
    Promise<> showMatchmaker() { return showChallenges(); }
    Promise<> showChallenges();
    Promise<> showLeague(Ref<Team> team = nullptr, int tab = 0);
    Promise<> showLeagueRewards(Ref<League> league);
    Promise<> showTournament(Ref<Team> team = nullptr);
    // Never resolves: what is joined or created shows in a page of its own.
    Promise<> showJoinCustomTournament();
    Promise<> showHCup(Ref<Team> team = nullptr);
    // In the place of the next match, when there is none.
    Promise<> showNextLeague();
    // What there is to do with the manager's national team. Without one the auctions show in its place.
    Promise<> showWorldCupMenu();
    Promise<> showWorldCupAuctions();
    Promise<> showWorldCupAuction(Ref<WorldCupAuction> auction);
    // They are over: who looks at them comes to the cup.
    void leaveWorldCupAuctions();
    Promise<> showHelpWorldCup();

    // Another club. A challenge or a war gives the match in place of a friendly one.
    Promise<> showTeam(Ref<Team> team, bool challenge = false, bool war = false);
    // At an auction the player is there to bid for. Its neighbours are those of the list.
    Promise<> showPlayer(
        Ref<Player> player, int tab = 0, Ref<Auction> auction = nullptr, std::vector<Ref<Auction>> auctions = {});
    // The dialog goes out to one side and comes in from the other with something else.
    void animateDialogNext(VMiniGameDialog& dialog, Fn<void()> fill, bool left = true);
    Promise<> showPlayerPostChange(Ref<Player> player);
    Promise<> showHelpPlayer(int tab = 0);
    // Players who got better at about the same time are announced together.
    void stackPlayerQualityIncreased(const Ref<Player>& player);
    // Null for several.
    void showPlayerQualityIncreased(const Ref<Player>& player);
    // Who plays where, and the game plans with their plays. A team may be given when the manager has another one.
    virtual Promise<Ref<VStrategy>> showStrategies(int tab = 0, Ref<Team> team = nullptr);
    Promise<> showStrategyAdvanced(Ref<StrategyGroup> group = nullptr, Ref<Team> team = nullptr);
    Promise<Ref<StrategyGroup>> renameStrategyGroup(Ref<StrategyGroup> group);
    // Of his club, unless given another team of his.
    Promise<> showTraining(Ref<Team> team = nullptr);
    Promise<> showInstantTraining(Ref<Team> team = nullptr);
    Promise<> showInfirmary();
    // The clubs of the manager's friends in the social network.
    Promise<> showFriends();
    Promise<> showFinances();
    // When the game has loaded: what was left of each of these days.
    Promise<> showSalariesPayed(double salaries, int days);
    Promise<> showAuctions();
    Promise<> showAuctionsVideo();
    // Without a tab the auctions, if the club takes part in one.
    Promise<> showGears(std::optional<int> tab = {});
    // Its neighbours are those of the list.
    Promise<> showGear(Ref<Gear> gear, std::vector<Ref<Gear>> gears = {});
    // At the offers of one kind: "builder", "money", "heal" or "recruiterPoints". Heals are for that team of his.
    Promise<> showShop(std::string type = {}, Ref<Team> team = nullptr);
    Promise<> showPremiumPack();
    Promise<> showPlayersPack();

protected:
    CMain& cmain() const;

    // The edition's class comes in the place of the other one. What it needs besides is given to it once.
    template <class T, std::derived_from<T> Other> void overrideView(Fn<void(Other&)> equip = [](Other&) { })
    {
        _overridedViews.emplace(typeid(T), [this, equip] {
            const auto screen = theme().createDialog<Other>();
            equip(*screen);
            return Ref<VMiniGameDialog>(screen);
        });
    }

private:
    struct Shown {
        std::string operation;
        Fn<void()> again;
    };

    void showMainUI();
    // Null where the network tells nothing of friends.
    Action friendsFn();
    // Ends the showing of the page that is in front, when it is this screen.
    void leave(VMiniGameDialog* screen);
    Fn<void()> backFn();
    Promise<> showAds();
    void preparePages();
    // Pages have another one as long as there is a way back to the world cup.
    void autoWorldCupBackground();

    std::vector<Shown> _viewsHistory; // the oldest first; the last one is on the screen
    Ref<VPage> _page; // in front
    Fn<void()> _back;
    std::unordered_map<std::type_index, Fn<Ref<VMiniGameDialog>()>> _overridedViews;
    Ref<VMiniGameDialogMessage> _rawDialog;
    Ref<VFlyAnimationOverlay> _overlay;
    Scope _slide; // of a dialog that goes on to its neighbour
    std::vector<Ref<Player>> _playerStack; // who got better
    Handle _onQuality;
    Handle _onPages;
};

}
