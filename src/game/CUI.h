#pragma once

#include "framework/MiniGameUI.h"
#include "game/Forward.h"
#include "game/view/VPage.h"
#include "ui/Action.h"

#include <string_view>

namespace game {

// Opens the screens of the game: pages, which replace the map and have a history, and dialogs above them. What belongs
// to one feature is written in that feature's folder. Unless said otherwise, the promises resolve when the screen is
// shown, not when the manager closes it. Promises of his choice or consent fail with "cancelled" if he gives none.
class CUI : public MiniGameUI {
public:
    using MiniGameUI::MiniGameUI;

    // Sizes of large dialogs, and of dialogs that ask one question.
    static constexpr double defaultDialogW = 800;
    static constexpr double defaultDialogH = 550;
    static constexpr double promptDialogW = 350;
    static constexpr double promptDialogH = 200;

    // The frame of all pages, with the map and the header. Null before init(), and without a display.
    Ref<VMain> main;
    virtual void init();

    // Shows a page from getDialog() in the place of the current one. Doesn't add it to the history: see addBackFn().
    Promise<> addView(Ref<VPage> view);
    // Closes all pages and shows the map. With `triggerTuto`, the tutorial, the advisor or an offer may then show.
    Promise<> closeViews(bool triggerTuto = true);
    // Closes the dialog in front. If that can't be closed or there is none, goes back to the previous page, or to the
    // map from the first one. The tutorial may forbid all this.
    void backToLastView();
    // Runs `way`, which leads to another screen. If the page has unsaved changes, asks the manager first; if he prefers
    // to stay, `way` isn't run, and the promise fails.
    std::optional<Promise<>> leavePage(Action way);
    // Called for the back key when no dialog shows. Goes back from the page, or else closes what is open on the map, or
    // else leaves another club's map. Returns false if there is nothing to leave.
    bool leaveScreen();
    // Opens the newest page of the history again, usually the one on the screen; or the map if the history is empty.
    void showLastView();
    // Replaces the page in front, whose data failed to load, by one that lets the manager try again.
    void showUnloaded();
    // Adds a page to the history: the name of the operation that showed the page, and a function that shows it again.
    // Replaces the last entry if that has the same operation.
    void addBackFn(std::string_view operation, Fn<void()> again);
    // Removes the last entry of an operation from the history.
    void removeBackFn(std::string_view operation);

    // Returns the only screen of this class, or of the class that the edition has in its place. If that is the page in
    // front, its present visit ends.
    template <class T> Ref<T> getDialog()
    {
        leave(peekDialog<T>().get());
        const auto other = _overridedViews.find(typeid(T));
        if (other == _overridedViews.end())
            return MiniGameUI::getDialog<T>();
        return MiniGameUI::getDialog<T>([&] { return Ref<T>(static_cast<T*>(other->second().get())); });
    }
    const Ref<VPage>& pageInFront() const { return _page; } // null on the map
    // Ends when the manager leaves the page in front, or opens a page from the map.
    Scope& shown() { return _page ? _page->shown() : _mapShown; }
    // Returns the page in front if it has this class; else null.
    template <class T> Ref<T> pageInFront() const
    {
        const auto page = peekDialog<T>();
        return page == _page ? page : nullptr;
    }
    // Hides the previous message, which then closes together with the new one.
    Ref<VMiniGameDialogMessage> showRawMessage(const std::string& text, const std::string& title = {}) override;
    // Tells the manager that a part of the game isn't open yet. Resolves when he has closed the message.
    Promise<> showComingSoon();
    // With `force`, also shows announcements that the manager has seen often enough.
    Promise<> showPendingPopups(bool force = false) override;
    // Resolves when the manager has closed the popups of the last showPendingPopups().
    Promise<> announced = resolvedWith();

    // Ignores `all`: the game has its own choice of options.
    Ref<VMiniGameOptionsDialog> createOptions(bool all = true) override;
    void addLangOptions(VMiniGameOptionsDialog& dialog) override;
    Promise<> showLangSelect(); // a new choice restarts the game

    // Resolves when the manager agrees to spend so much premium currency, else fails with "cancelled". `action` selects
    // the text of the question.
    virtual Promise<> showPremiumConfirm(int premium, std::string action = {}, Value data = {});
    // Asks for the name and the country of the manager's club. Resolves to whether he has saved them.
    virtual Promise<bool> changeTeamInfo();
    // Asks for a country, at first `country`. Resolves to the code of the chosen one.
    Promise<std::string> selectCountry(std::string country);

    // Animations of rewards that fly to their counters. `quantity` is the number of pictures; for money and heals at
    // most five show.
    void playMoneyFly(const Ref<Building>& from, unsigned quantity = 5);
    void playMoneyFly(const Ref<DisplayObject>& from, unsigned quantity = 5);
    void playPremiumFly();
    void playHealFly(unsigned quantity = 5); // to the infirmary if the map shows one, else to the money
    void playAnimationFly(const Ref<Texture>& texture, const Ref<DisplayObject>& from, const Ref<DisplayObject>& to,
        unsigned quantity = 5);

    // Closes all pages and shows the manager's own map.
    Promise<> showBuildingMap();
    // Updates the buildings on the map, unless that is another club's. A page that covers the map stays open.
    void refreshBuildingMap();
    // Closes all pages and shows the map of another club.
    Promise<> showFriendBuildingMap(Ref<Team> team);
    void zoomOnBuildingMap(); // zooms in on the stadium
    // The selected building on the map; null without one. Showing the actions of a building selects it, and hiding them
    // deselects it.
    Ref<Building> selectedBuilding;
    Promise<> showBuildingActions(Ref<Building> building, bool animation = true);
    Promise<> hideBuildingActions();
    // disableBuildingActions() dims the actions on the screen, so that they can't be pressed.
    void enableBuildingActions();
    void disableBuildingActions();

    // Shows what can be built on a slot. Resolves to the list, or to null for the first slot, where only a stadium can
    // stand.
    Promise<Ref<VBuildingListDialog>> showBuildingAdd(Ref<Building> slot);
    // Like showBuildingAdd(), but the slot must not be the first.
    Promise<Ref<VBuildingListDialog>> showBuildingList(Ref<Building> slot);
    Promise<> showBuildingType(Ref<Building> slot, Ref<BuildingType> type);
    Promise<> showBuildingUpgrade(Ref<Building> building);
    Promise<> showBuildingDetails(Ref<Building> building);
    // Lists the buildings that each level of the stadium unlocks.
    Promise<> showBuildingUnlockDialog();
    // Returns the function that opens a building's own screen; null for buildings without one.
    Action openFn(const Building& building);

    // Shows the club's next match in the header and on the map.
    void showNextMatch(const Ref<Match>& match);
    // Hides what showNextMatch() or showNextLeague() has shown in the header.
    void hideNextMatch();
    // Shows the clock of a live match, in milliseconds since its start, if the header shows that match.
    void updateNextMatchTimer(const Match& match, double time);
    // Shows a live match, or a replay with its timeline, on which `statistics` marks the events.
    Promise<> showField(Ref<Field> field, Ref<Timeline> timeline = nullptr, Ref<StatisticMatch> statistics = nullptr);
    // Returns the match page if it is in front and shows this field; else null.
    Ref<VPage> matchPage(const Field& field) const;
    // Shows the page of one match. If the match is over, a missing `replay` is loaded.
    Promise<> showMatchSummary(Ref<Match> match, Value replay = {}, Ref<StatisticMatch> statistics = nullptr);

    // Asks before a tired team plays, and with `bonus` also before the players get a match bonus. Resolves when the
    // manager agrees, and at once if there is nothing to ask.
    Promise<> trainingMatchConfirm(bool bonus = true);

    // Shows the manager's guild, or guilds that he may join.
    Promise<> showGuilds();
    Promise<> showGuildsRanking(std::string rankingType = {});
    Promise<> showGuildsRecommended();
    // `tab` is a VGuilds::Tab, and `rankingType` the field by which guilds are ranked; empty for fans.
    Promise<> showGuildsList(int tab = 1, std::string rankingType = {});
    Promise<> showGuild(Ref<Guild> guild);
    Promise<> showGuildEditor(Ref<Guild> guild);
    // Asks for a name, sets it in `guild`, which the caller must save, and resolves to it. For a new guild, `guild` is
    // null, and the input begins with `name`.
    Promise<std::string> renameGuild(Ref<Guild> guild, std::string name = {});
    // Lets the manager change the title of a member, or exclude him.
    Promise<> showGuildRightDialog(Ref<GuildTeam> guildTeam);
    Promise<> showHelpGuild();
    // Shows the war of the manager's guild: with `reset`, at the tab that matters now, else at the tab shown last.
    Promise<> showWar(bool reset = true);
    // Asks for the member who replaces `warTeam`. Fails with "cancelled" if the manager closes the dialog.
    Promise<Ref<Team>> showWarSubstitutes(Ref<WarTeam> warTeam);

    // Shows the list of help topics.
    Promise<> showHelp();
    // Shows one help topic, with a button that leads to the list.
    Promise<> showHelp(HelpTopic topic);
    Promise<> showHelpMatch();
    virtual Promise<> showHelpStrategy();

    // What the manager has reached: goals with their rewards, his records, and his place among all clubs.
    Promise<> showAchievements(unsigned tab = 0);
    Promise<> showRanking();
    Promise<> showRecords(Ref<Team> team); // of another club

    // Shows all news of the game, even if the manager has read them. Resolves when he has closed them.
    Promise<> showNews();

    Promise<> showMessages(); // the inbox
    // Opens a new letter to the club `teamId`. For 0, the manager chooses who gets it.
    Promise<> showSendMessage(int teamId = 0);

    // The guild's chat panel beside the map. Only the manager opens and closes it: showChat() begins to load new
    // messages for the open panel, and hideChat() ends that, for example when a page covers the panel.
    void setupChat();
    void showChat();
    void hideChat();

    // Matches and competitions. An omitted `team` means the manager's own club.
    Promise<Ref<VMatchMenu>> showMatchMenu();
    Promise<> showSchedule(Ref<Team> team = nullptr);
    Promise<> showRunningMatches();
    Promise<> showMatchmaker() { return showChallenges(); }
    Promise<> showChallenges();
    Promise<> showLeague(Ref<Team> team = nullptr, int tab = 0);
    Promise<> showLeagueRewards(Ref<League> league);
    Promise<> showTournament(Ref<Team> team = nullptr);
    // Lets the manager join or create a private tournament. The promise always fails with "cancelled" in the end.
    Promise<> showJoinCustomTournament();
    Promise<> showHCup(Ref<Team> team = nullptr); // the club's cup; for a national team, the world cup
    Promise<> loadCompetition(); // the club's league, or its cup in cup mode
    // Shows in the header when the next league starts, in place of the next match.
    Promise<> showNextLeague();
    // Shows the menu of the manager's national team, or the auctions of national teams if he has none.
    Promise<> showWorldCupMenu();
    Promise<> showWorldCupAuctions();
    Promise<> showWorldCupAuction(Ref<WorldCupAuction> auction);
    // Call this when the auctions of national teams are over. Closes all dialogs, and shows the menu of the world cup
    // if the page of the auctions is in front.
    void leaveWorldCupAuctions();
    // Call this when the manager no longer leads the national team that the screen shows. Goes back to the menu of the
    // world cup.
    void leaveWorldCup();
    Promise<> showHelpWorldCup();

    // Shows another club; fails for the manager's own. With `challenge` or `war`, the page offers such a match instead
    // of a friendly one, if the manager may play it now.
    Promise<> showTeam(Ref<Team> team, bool challenge = false, bool war = false);
    // Shows a player. With an auction, the manager can bid for him, and the arrows lead through `auctions`.
    Promise<> showPlayer(
        Ref<Player> player, int tab = 0, Ref<Auction> auction = nullptr, std::vector<Ref<Auction>> auctions = {});
    // Slides a dialog out, to the right if `left` is false, and in again from the other side. In between, the dialog is
    // cleaned up, and `fill` sets it up again.
    void animateDialogNext(VMiniGameDialog& dialog, Fn<void()> fill, bool left = true);
    Promise<> showPlayerPostChange(Ref<Player> player);
    Promise<> showHelpPlayer(int tab = 0);
    // Players who got better at about the same time are announced together.
    void stackPlayerQualityIncreased(const Ref<Player>& player);
    // Announces a player who got better; null stands for several players.
    void showPlayerQualityIncreased(const Ref<Player>& player);

    // Shows the line-up, with a button to the game plans. `team` may be the manager's national team.
    virtual Promise<Ref<VStrategy>> showStrategies(int tab = 0, Ref<Team> team = nullptr);
    // Shows the game plans, first `group`, or the enabled one for null.
    Promise<> showStrategyAdvanced(Ref<StrategyGroup> group = nullptr, Ref<Team> team = nullptr);
    // Asks for a name and sets it in `group`, which the caller must save.
    Promise<Ref<StrategyGroup>> renameStrategyGroup(Ref<StrategyGroup> group);
    // Opens the editor of a play. Nothing changes unless the manager saves.
    Promise<> showStrategyEditor(Ref<Strategy> strategy, Ref<Team> team = nullptr);
    // Creates a play for a game plan, which doesn't contain it until the play is saved.
    virtual Promise<Ref<Strategy>> createStrategy(Ref<StrategyGroup> group, Ref<Team> team);

    // Training. `team` may be the manager's national team.
    Promise<> showTraining(Ref<Team> team = nullptr);
    Promise<> showInstantTraining(Ref<Team> team = nullptr); // sells instant trainings for premium currency
    Promise<> showInfirmary();

    // The clubs of the manager's friends in the social network.
    Promise<> showFriends();
    Promise<> showFinances();
    // Shows the bill of the days since the last visit, once the game has loaded and no live match is in front.
    // `salaries` is what remained each day of the sponsor's money after the salaries; it may be negative. `sponsor` is
    // what the sponsor has paid each day, or NaN for as much as he pays now.
    Promise<> showSalariesPayed(double salaries, int days, double sponsor);

    Promise<> showAuctions();
    Promise<> showAuctionsVideo(); // offers scout points for watching a video
    // Without a tab, opens the auctions if the club takes part in the next one, else the club's own gear.
    Promise<> showGears(std::optional<int> tab = {});
    // Shows gear at an auction. The arrows lead through `gears`.
    Promise<> showGear(Ref<Gear> gear, std::vector<Ref<Gear>> gears = {});
    // Opens the shop at the offers of one kind: "builder", "money", "heal" or "recruiterPoints". Heals are for `team`.
    Promise<> showShop(std::string type = {}, Ref<Team> team = nullptr);
    Promise<> showPremiumPack(); // the special offer for this club, paid with real money
    bool hasNewOffer() const; // whether the special offer opens by itself the next time that the map shows
    Promise<> showPlayersPack(); // new players for premium currency

protected:
    CMain& cmain() const;

    // Lets getDialog<T>() return the edition's class `Other`. `equip` is called once for the new screen. Call this once
    // for a T, before the first getDialog<T>(); later calls change nothing.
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
    // Returns the function that opens the friends' page; null if the social network has no list of friends.
    Action friendsFn();
    // Ends the visit of the screen if it is the page in front.
    void leave(VMiniGameDialog* screen);
    Fn<void()> backFn(); // null if there is no previous page
    bool isLiveMatchInFront() const;
    Promise<> showAds();
    // Removes the map of challenges from the graphics memory whenever no page is open.
    void unloadWorldMap();
    // Gives the pages the background of the world cup while their history leads back there.
    void autoWorldCupBackground();

    std::vector<Shown> _viewsHistory; // oldest first; the last entry is the page on the screen
    Ref<VPage> _page; // the page in front
    Scope _mapShown; // ends when a page covers the map
    std::unordered_map<std::type_index, Fn<Ref<VMiniGameDialog>()>> _overridedViews;
    Ref<VMiniGameDialogMessage> _rawDialog;
    Ref<VFlyAnimationOverlay> _overlay;
    Scope _slide; // the animation of animateDialogNext()
    std::vector<Ref<Player>> _playerStack; // players to announce together
    Handle _onQuality; // timer until _playerStack is announced
    Handle _onWorldMap; // timer of unloadWorldMap()
    Handle _onNextLeague; // timer of showNextLeague()
};

}
