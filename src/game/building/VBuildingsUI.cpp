/*
 * Builds the controls over the map once in construct(), then shows, fills and places them. setup()
 * applies new data to the stored fields, chooses the visible parts and, if there is a team,
 * listens to its signals, which refresh the figures they concern. resize() places what depends on
 * the size of the screen, while the fans, the advice and the gift get their places at
 * construction. The update methods use _team without a check, so they may run only while a team is
 * set; the scope _onTeam ties the listeners to that time.
 */
#include "game/building/VBuildingsUI.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/Building.h"
#include "game/building/VBuildingActions.h"
#include "game/building/VBuildingsCurrency.h"
#include "game/guild/VChat.h"
#include "game/market/PremiumPack.h"
#include "game/team/Team.h"
#include "game/tutorial/VAdvice.h"
#include "game/view/VNotification.h"
#include "game/view/createLeft.h"

#include <numbers>

namespace game {

constexpr double GAUGE_WIDTH = 280, SMALL_GAUGE_WIDTH = 150, NAME_WIDTH = 500;
constexpr double MATCH_LABEL_DOWN = 40;
// The advice stands this far below the fans, since the next match reaches further down.
constexpr double ADVICE_BELOW_FANS = 15, GIFT_BELOW_ADVICE = 60;
constexpr double GIFT_SIZE = 100, GIFT_LABEL_WIDTH = 84, GIFT_FRAME = 4, GLOW_SCALE = 1.5;
constexpr Point GIFT_ICON { 50, 25 };
constexpr double GLOW_TURN = 8; // seconds
constexpr Millis COUNT_TIME = 1s, PULSE = 200ms;
constexpr double PULSE_SCALE = 1.2, GIFT_SCALE = 0.9, GIFT_SWELL = 0.1;
constexpr int COUNT_STEPS = 10; // the text changes at every 10th step of the animation
// Lets a tween animate the value of a gauge through value() and setValue(). It reads a double, but
// what it writes is stored as a whole number.
constexpr Property VALUE { [](auto& of) { return double(of.value()); },
    [](auto& of, double value) { of.setValue(value); } };

static std::string number(double value) { return G::lang().number(value); }

// The order of the calls matters: the gift and the advice are placed by the position and height of
// _fans, which addGauges() creates.
void VBuildingsUI::construct()
{
    Container::construct();
    auto& theme = G::theme();
    _teamName = put(createLeft(theme.textSettingsMap)).get();
    _teamName->setWidth(NAME_WIDTH);
    // The text box is up to 500 wide, so it must not take the touches meant for what lies beneath
    // it.
    _teamName->setTouchable(false);
    addGauges();
    addButtons();
    _actions = &add<VBuildingActions>();
    addGift();
    _advice = &add<VAdvice>();
    _advice->setVisible(false);
    _advice->setPosition(theme.gap, _fans->y() + _fans->height() + ADVICE_BELOW_FANS);
    // The open chat lies above everything else.
    addChild(_chat);
}

void VBuildingsUI::addGauges()
{
    using Align = VBuildingsCurrency::Align;
    const double gap = G::theme().gap, near = half(gap);
    _fans = &add<VBuildingsCurrency>("yellow", "fans", Align::Left, "yellow");
    _fans->setW(GAUGE_WIDTH);
    // The icon of this gauge is at the left end, so the "+" goes to the right one.
    _fans->addButton().setX(GAUGE_WIDTH);
    _fans->setPosition(gap, near);

    double y = near;
    // Stacks the gauges from top to bottom in the order of the calls, since y moves on by the
    // height of each and half a gap. The pivot at the full width makes x the right edge, so
    // resize() can align gauges of different widths with one value.
    const auto addRight = [&](const char* bar, const char* icon, double width) {
        auto& gauge = add<VBuildingsCurrency>(bar, icon);
        gauge.setW(width);
        gauge.setPivotX(width);
        gauge.setY(y);
        y += gauge.height() + near;
        return &gauge;
    };
    _money = addRight("blue", "money", GAUGE_WIDTH);
    _premium = addRight("", "premium", SMALL_GAUGE_WIDTH);
    _builders = addRight("", "builders", SMALL_GAUGE_WIDTH);
    _ranking = addRight("", "championship", SMALL_GAUGE_WIDTH);
    _ranking->addButton().setVisible(false);
    _ranking->setName("ranking");
}

void VBuildingsUI::addButtons()
{
    auto& theme = G::theme();
    const auto keep = [this](const char* called, Ref<Button> button) {
        button->setName(called);
        return put(button);
    };
    const auto addSmall = [&](const char* called, const char* icon) {
        return keep(called, theme.createButtonStadiumSmall(theme.texture(icon)));
    };
    // A badge stays hidden until updateNotification() gets a count above zero. The pivot in the
    // centre makes x and y its middle and lets it pulse without moving aside.
    const auto addNotification = [](Button& button, double x, double y) {
        auto& notification = button.add<VNotification>();
        notification.centerPivot();
        notification.setPosition(x, y);
        notification.setVisible(false);
        return &notification;
    };
    _homeButton = keep("home", theme.createButtonStadium(G::lang().t("building.home")));
    VBuildingActions::addIcon(*_homeButton, theme.texture("stadium_home"));
    _matchButton = keep("match",
        theme.createButtonImage(G::lang().t("match.title"), theme.texture("stadium_button_matchs_up"),
            theme.texture("stadium_button_matchs_down")));
    // This adds to the place that the label already has, so it must run just once for each button.
    _matchButton->label()->setY(_matchButton->label()->y() + MATCH_LABEL_DOWN);
    _messageButton = addSmall("messages", "stadium_small_messages");
    _achievementsButton = addSmall("achievements", "stadium_small_medal");
    _optionsButton = addSmall("options", "stadium_small_options");
    _friendsButton = addSmall("friends", "stadium_small_friends");
    _newsButton = addSmall("news", "news");
    _matchNotification = addNotification(*_matchButton, 10, 30);
    _messageNotification = addNotification(*_messageButton, 10, 10);
    _achievementsNotification = addNotification(*_achievementsButton, 10, 10);
    _chat = &add<VChat>();
    // An open chat hides the fans and the advice, so both are checked again at each toggle.
    _chat->signalToggle.listen(life(), [this](bool) { showBesideChat(); });
    const double middle = half(_chat->button()->w());
    _chatNotification = addNotification(*_chat->button(), middle + 5, middle);
}

void VBuildingsUI::addGift()
{
    auto& theme = G::theme();
    _giftButton = put(theme.createButtonStadiumScale9(theme.texture("gift_money")));
    _giftButton->setName("gift");
    _giftButton->resize(GIFT_SIZE, GIFT_SIZE);
    Image& icon = *_giftButton->iconImage();
    icon.centerPivot();
    icon.setPosition(GIFT_ICON);

    const auto glow = make<Image>(theme.texture("gift_glow"));
    glow->centerPivot();
    glow->setPosition(GIFT_ICON);
    glow->setScale(GLOW_SCALE);
    glow->setTouchable(false);
    // At index 1 the light has just one child of the button beneath it.
    _giftButton->insertChild(glow, 1);
    _giftLight = glow.get();

    const auto label = theme.createTextWhite();
    label->setWidth(GIFT_LABEL_WIDTH);
    _giftButton->addLabel(label);
    _giftButton->spacing.paddingB = GIFT_FRAME;
    // The label is centred in the button: (100 - 84) / 2 = 8 remain at each side.
    label->setX(half(GIFT_SIZE - GIFT_LABEL_WIDTH));
    // The lower edge of the label ends two paddings of 4 above that of the button: a label 20 high
    // gets y = 100 - 8 - 20 = 72.
    label->setY(GIFT_SIZE - 2 * _giftButton->spacing.paddingB - label->height());
    _giftTimer = make<Timer>(label);
    _giftTimer->formatter = [](Millis left) { return Building::timeString(left.count()); };

    _giftButton->setX(theme.gap);
    // Leaves room for the advice, which starts 15 below the fans; the gift follows 60 and a gap
    // further down.
    _giftButton->setY(_fans->y() + _fans->height() + ADVICE_BELOW_FANS + GIFT_BELOW_ADVICE + theme.gap);
}

// The click handlers must be applied before the parts are shown, because showParts() and
// updateGift() hide the news and the gift if their button has no handler. Without a team, the
// method stops after showParts() and leaves the figures as they were.
void VBuildingsUI::setup(const MapData& data)
{
    data.team.applyTo(_team);
    data.home.applyTo(_home);
    data.full.applyTo(_full);
    data.tuto.applyTo(_tuto);
    data.newsId.applyTo(_newsId);
    data.homeFn.applyTo(_homeButton->click);
    data.matchFn.applyTo(_matchButton->click);
    data.messageFn.applyTo(_messageButton->click);
    data.achievementsFn.applyTo(_achievementsButton->click);
    data.friendsFn.applyTo(_friendsButton->click);
    data.optionsFn.applyTo(_optionsButton->click);
    data.fansFn.applyTo(_fans->click);
    data.moneyFn.applyTo(_money->click);
    data.premiumFn.applyTo(_premium->click);
    data.buildersFn.applyTo(_builders->click);
    data.rankingFn.applyTo(_ranking->click);
    data.giftFn.applyTo(_giftButton->click);
    data.newsFn.applyTo(_newsButton->click);
    showParts();
    // Drops the listeners of the previous setup(). Otherwise a second call with the same team
    // would make each signal run its update twice.
    _onTeam.end();
    if (!_team)
        return;
    _team->signalUpdated.listen(_onTeam, [this] {
        updateRanking();
        updateGift();
    });
    _team->signalMoneyChanged.listen(_onTeam, [this] { updateCurrencies(); });
    _team->signalNewMessage.listen(_onTeam, [this] { updateNotifications(); });
    updateCurrencies();
    updateRanking();
    updateGift();
    updateNotifications();
}

// The listeners have to end along with the team, since they would use the null _team.
void VBuildingsUI::cleanup()
{
    Container::cleanup();
    _onTeam.end();
    _team = nullptr;
}

// Shows the controls that fit the map. New clubs see only what they need at first.
void VBuildingsUI::showParts()
{
    // Money, premium and builders need only the home map; the parts that depend on `all` also wait
    // until the first steps of the tutorial are over.
    const bool all = _home && _full;
    _teamName->setVisible(!_home);
    _teamName->setText(_team ? _team->name() : std::string());
    _homeButton->setVisible(!_home);
    for (DisplayObject* part : { _money, _premium, _builders })
        part->setVisible(_home);
    for (auto* part : each(_matchButton, _messageButton, _achievementsButton, _optionsButton))
        part->setVisible(all);
    _ranking->setVisible(all && !C::HCUP_MODE);
    _chat->setVisible(all);
    _friendsButton->setVisible(false);
    // The gift starts hidden. If there is a team, setup() calls updateGift() afterwards, which
    // decides whether it shows.
    _giftButton->setVisible(false);
    _newsButton->setVisible(all && _newsButton->click);
    // The usual picture serves both when no id is set and when the atlas yields no texture for the
    // id.
    const auto news = _newsId.empty() ? nullptr : G::assets().getAtlasTexture("main", _newsId);
    _newsButton->setIconTexture(news ? news : G::theme().texture("news"));
    showBesideChat();
}

// Hides the fans and the advice while the open chat would cover a part of them.
void VBuildingsUI::showBesideChat()
{
    // The advice needs the same as the fans and, in addition, a map that is not simplified for the
    // tutorial.
    const bool all = _home && _full && !_chat->open();
    _fans->setVisible(all);
    _advice->setVisible(all && !_tuto);
}

// Builds the title of a gauge that has a limit. A limit of NaN means that none is known, and the
// label then gets an empty value.
static std::string most(const char* carac, double max)
{
    const auto& lang = G::lang();
    return LangUtils::label(
        lang, std::string("team.carac.") + carac, std::isnan(max) ? "" : number(max) + " " + lang.t("team.carac.max"));
}

void VBuildingsUI::updateCurrencies()
{
    const auto& lang = G::lang();
    _fans->title().setText(most("fans", _team->spectatorsMax()));
    _fans->quantity().setText(number(_team->spectators()));
    // The cast forces a division with fractions: 3000 of 4000 give 0.75, where whole numbers would
    // give 0.
    _fans->setProgress(_team->spectators() / double(_team->spectatorsMax()));
    _premium->title().setText(LangUtils::label(lang, "team.carac.premium") + " ");
    _premium->quantity().setText(number(_team->premium()));
    _builders->title().setText(LangUtils::label(lang, "team.carac.builders") + " ");
    // Shows the free builders out of all: 3 builders with 1 busy give "2/3".
    _builders->quantity().setText(
        std::to_string(_team->builders() - _team->busyBuilders()) + "/" + std::to_string(_team->builders()));
    _money->title().setText(most("money", _team->moneyMax()));
    updateMoney();
}

// Shows the money. The number counts up when money comes in.
void VBuildingsUI::updateMoney()
{
    const double money = _team->money(), part = money / _team->moneyMax();
    // The count runs only if an amount other than 0 was there before and the bar has to grow. The
    // first amount, a loss, and a gain that a higher limit outweighs are shown at once: going from
    // 500 of 1000 to 800 of 2000 lowers the share from 0.5 to 0.4, so nothing is animated.
    const bool grows = _money->value() != 0 && _money->progress() < part && money != _money->value();
    const auto show = [this] { _money->quantity().setText(number(_money->value())); };
    // A count still under way must stop here, or it would go on writing its former target over the
    // new amount.
    endTweensOf(*_money);
    if (!grows) {
        _money->setValue(money);
        _money->setProgress(part);
        return show();
    }
    // Value and bar move at each update, but the text is set only at updates 10, 20, 30 and so on.
    // If the count ended after 64 updates, the text would still be that of the 60th, so
    // onComplete() shows the final amount.
    tween(*_money, COUNT_TIME)
        .to(VALUE, money)
        .to(PROGRESS, part)
        .onUpdate([show, updates = 0]() mutable {
            if (++updates % COUNT_STEPS == 0)
                show();
        })
        .onComplete(show);
}

void VBuildingsUI::updateRanking()
{
    const int rank = _team->leagueRanking;
    _ranking->title().setText(LangUtils::label(G::lang(), "league.title"));
    // A rank of 0 means that there is none yet, and a question mark takes its place.
    _ranking->quantity().setText((rank ? std::to_string(rank) : "?") + "/" + std::to_string(C::LEAGUE_TEAMS));
}

void VBuildingsUI::updateGift()
{
    const auto& pack = _team->premiumPack;
    const Millis left(_team->remainingPremiumPackTime());
    // The offer needs the full home map, a handler for the click, an item and time left. `pack`
    // may be null, so it is tested before its item.
    const bool shows = _home && _full && _giftButton->click && pack && pack->item && left > 0ms;
    _giftButton->setVisible(shows);
    if (pack) {
        // The league level is tested first, so it decides the picture even if the pack also names
        // a player's post. A pack with neither is one of money.
        const auto* kind = pack->leagueLevel ? "championship" : pack->playerPost.empty() ? "money" : "player";
        _giftButton->iconImage()->setTexture(G::theme().texture(std::string("gift_") + kind));
    }
    _giftTimer->setTime(shows ? left : 0ms);
    // The former call has to be cancelled, or it would hide an offer whose end has moved since.
    _giftEnd.end();
    // Hides the offer when its time is up, without waiting for a signal from the team.
    if (shows)
        _giftEnd = delayedCall(life(), left, [this] { _giftButton->setVisible(false); });
}

// Turns the light of the gift and lets its icon swell and shrink.
void VBuildingsUI::enterFrame(double seconds)
{
    // The time stands still while the gift is hidden, so the animation goes on from where it
    // stopped.
    if (!_giftButton->visible())
        return;
    _giftTime += seconds;
    // One turn takes 8 seconds, and fmod() keeps the part of the current turn: after 10 seconds,
    // 1.25 turns become 0.25, a quarter of a circle.
    _giftLight->setRotation(2 * std::numbers::pi * std::fmod(_giftTime / GLOW_TURN, 1));
    // The scale swings between 0.8 and 1 with a period of 2 seconds: 0.8 at the start, 0.9 after
    // half a second, 1 after a full one.
    _giftButton->iconImage()->setScale(GIFT_SCALE - GIFT_SWELL * std::cos(std::numbers::pi * _giftTime));
}

// Pulses the badge when it gets a new number above zero. A count of zero hides the badge but
// leaves its text, so with the counts 3, 0 and 3 the badge comes back without a pulse.
static void updateNotification(VNotification& notification, int count)
{
    notification.setVisible(count > 0);
    const auto text = number(count);
    if (count <= 0 || notification.label().text() == text)
        return;
    notification.label().setText(text);
    endTweensOf(notification);
    // A pulse that was cut short can leave the badge enlarged, so the new one starts from the
    // normal size.
    notification.setScale(1);
    // The one repeat runs backwards: 200 ms up to 1.2 and 200 ms back to 1.
    tween(notification, PULSE).to(SCALE, PULSE_SCALE).repeat(1).yoyo();
}

void VBuildingsUI::updateNotifications()
{
    updateNotification(*_matchNotification, _team->nbUnseenMatches);
    updateNotification(*_messageNotification, _team->nbUnreadMessages);
    updateNotification(*_achievementsNotification, _team->newAchievements);
    updateNotification(*_chatNotification, _team->newChatMessages);
}

void VBuildingsUI::resize(double width, double height)
{
    Container::resize(width, height);
    const double gap = G::theme().gap;
    for (DisplayObject* gauge : { _money, _premium, _builders, _ranking })
        gauge->setX(width - gap);
    _chat->resize(Theme::buttonLargeW, height);
    _actions->setW(width);
    _actions->setY(height - gap);
    _teamName->setPosition(gap, gap);
    // The next match stands in the middle.
    const double nextMatch = G::theme().texture("header_match_background_upcoming")->width();
    // The name must end a gap before the next match. On a screen 1400 wide, with a picture of 400
    // and a gap of 10, it gets 500 - 20 = 480; wider screens stop at 500.
    _teamName->setWidth(std::min(NAME_WIDTH, half(width - nextMatch) - 2 * gap));

    // Stacks buttons from a lower corner up.
    const auto stack = [&](bool right, std::initializer_list<Ref<Button>> buttons) {
        // The first button of the list is the lowest. On a screen 800 high with a gap of 10,
        // buttons 90 and 50 high get y = 700 and 640.
        double y = height;
        for (const auto& button : buttons) {
            y -= button->h() + gap;
            button->setPosition(right ? width - button->w() - gap : gap, y);
        }
    };
    // The home button can share the corner with the options, as showParts() shows the one only
    // away from home and the other only at home.
    stack(false, { _homeButton });
    // News and friends share the place above the options, which is why the options are stacked
    // twice; showParts() keeps the friends hidden.
    stack(false, { _optionsButton, _newsButton });
    stack(false, { _optionsButton, _friendsButton });
    stack(true, { _matchButton, _messageButton, _achievementsButton });
}

}
