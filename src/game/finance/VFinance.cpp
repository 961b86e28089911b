/*
 * Lets the manager try out a morale with the slider and shows at once what it would cost, before
 * anything is saved. The preview lives in each player's tmpSalary: show() resets it to the real
 * salary, onMoved() sets it to the one needed for the chosen morale, and the rows and the totals
 * read it from there. Both methods therefore write the salaries first and then refresh the labels
 * and the lock. The slider runs from 0 to 1, the morale from 0 to 100.
 */
#include "game/finance/VFinance.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "core/TimeUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/player/VPlayerItem.h"
#include "game/team/Team.h"
#include "game/view/VHeaderCurrency.h"

namespace game {

constexpr double MORAL_WIDTH = 210, TOTAL_WIDTH = 230;
// The labels follow each move of the slider at once, but the rows of the table wait this long.
constexpr Millis ROWS_DELAY = 100ms;

namespace {

    // A player with the salary that he would earn, and the morale that it would give him.
    class FinanceRow : public RowOf<Player, VPlayerItem> {
        // The same list creates the cells in construct() and fills them in show(), so the two
        // can't get out of step.
        static constexpr Column<Player> COLUMNS[] {
            AGE,
            { "player.carac.moral", 150, [](const Player& player) { return moralText(player.tmpMoral()); },
                "icon_moral", [](const Player& player) { return moralIcon(player.tmpMoral()); } },
            { "player.carac.salary", 150, [](const Player& player) { return G::lang().number(player.tmpSalary); },
                "icon_money" },
        };

    protected:
        void construct() override
        {
            VPlayerItem::construct();
            addColumns(COLUMNS);
        }
        void show(const Ref<Player>& shown) override
        {
            setPlayer(shown);
            showColumns(COLUMNS, shown);
        }
    };

}

void VFinance::init()
{
    VPage::init();
    auto& theme = G::theme();
    title->setText(G::lang().t("building.type.finance.name"));
    _players = put(theme.createTableOf<FinanceRow>());
    _moral = addGauge("moral");
    _moral->setW(MORAL_WIDTH);
    _total = addGauge("money");
    _total->setW(TOTAL_WIDTH);
    const auto& letters = DETAILS_BLACK ? theme.textSettingsDefault : theme.textSettingsWhite;
    _detail = put(theme.createText(letters.aligned(HorizontalAlign::Right)));
    _slider = put(theme.createSlider());
    _slider->signalChange.listen(life(), [this] { onMoved(); });
    _save = put(theme.createButtonMain(G::lang().t("finance.action.save")));
    _save->setName("save");
    _save->setW(Theme::buttonMediumW);
    _save->click = [this] { return _saveFn(choice()); };
    _timer = make<Timer>(_save->label(), G::lang().t("finance.action.save"));
}

Ref<VHeaderCurrency> VFinance::addGauge(const std::string& type)
{
    auto& gauge = add<VHeaderCurrency>(type);
    gauge.badge().setVisible(false);
    gauge.setTouchable(false);
    return gauge;
}

// Values that aren't given keep their former state, but the first call must bring a team, which is
// used right away.
void VFinance::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.sponsor.applyTo(_sponsor);
    data.selectPlayerFn.applyTo(_players->select);
    data.saveFn.applyTo(_saveFn);
    _onTeam = _team->signalUpdated.listen(shown(), [this] { update(); });
    show();
    _players->show(_team->players);
}

// Keeps the manager's unsaved choice. After saving, the choice is locked for some time.
void VFinance::update()
{
    // A choice survives an update only while the club may still change its salaries. Once
    // changeSalaryTime lies in the future, show() drops the choice and returns to the club's own
    // values.
    const bool isOpen = _moralChanged && !(_team->changeSalaryTime > TimeUtils::now());
    // Either way tmpSalary is set for the present squad, newcomers included, before the rows are
    // refilled.
    isOpen ? onMoved() : show();
    _players->refill(_team->players);
}

std::optional<double> VFinance::chosenMoral() const
{
    // The button's state is the test, since showLock() enables it only if the slider has moved and
    // the club isn't locked.
    if (!_save->enabled())
        return {};
    return choice();
}

// A progress of 0.734 gives 73.
double VFinance::choice() const { return nearest(100 * _slider->progress()); }

void VFinance::show()
{
    _moralChanged = false;
    for (const auto& player : _team->players)
        player->tmpSalary = player->salary;
    // Setting the progress by code doesn't dispatch signalChange, so this doesn't count as a
    // choice of the manager.
    _slider->setProgress(_team->moral() / 100);
    showMoral(_team->moral());
    showTotals();
    showLock();
}

void VFinance::onMoved()
{
    const double moral = choice();
    for (const auto& player : _team->players)
        player->tmpSalary = player->neededSalary(moral);
    // Must precede showLock(), which enables the save button only after a change.
    _moralChanged = true;
    showMoral(moral);
    showTotals();
    showLock();
    _onRows = delayedCall(shown(), ROWS_DELAY, [this] { _players->updateItems(); });
}

void VFinance::showMoral(double moral)
{
    _moral->setTextLabel(LangUtils::label(G::lang(), "player.carac.moral", VPlayerItem::moralText(moral)));
    _moral->setIconTexture(G::theme().texture(VPlayerItem::moralIcon(moral)));
}

void VFinance::showTotals()
{
    const Lang& lang = G::lang();
    double salaries = 0;
    for (const auto& player : _team->players)
        salaries += player->tmpSalary;
    // Reads as the left side of a sum, "sponsor - salaries =", whose result stands in the gauge to
    // its right.
    _detail->setText(LangUtils::label(lang, "finance.carac.sponsor", lang.numberShort(_sponsor)) + " - "
        + LangUtils::label(lang, "finance.carac.salaries", lang.number(salaries)) + " =");
    const double total = _sponsor - salaries;
    // Only a gain gets a plus here. A sponsor of 5000 and salaries of 3200 give 1800 with a plus,
    // while a total of 0 has no sign.
    _total->setTextLabel((total > 0 ? "+" : "") + lang.number(total) + LangUtils::per(lang, "d"));
}

void VFinance::showLock()
{
    // Both times are in milliseconds: 60000 left means locked for one more minute.
    const double remaining = _team->changeSalaryTime - TimeUtils::now();
    const bool locked = remaining > 0;
    _slider->setTouchable(!locked);
    _slider->cursor()->setVisible(!locked);
    _save->setEnabled(!locked && _moralChanged);
    _timer->setTime(locked ? remaining * 1ms : 0ms);
    // Checks again when the time is over. Should the call come a little early, some time remains
    // and the next call is planned.
    _onUnlocked = locked ? delayedCall(shown(), remaining * 1ms, [this] { showLock(); }) : Handle();
}

void VFinance::layOut(Room inner)
{
    const double gap = G::theme().gap;
    // Each take shrinks the room that is left, so the order decides the layout: the slider and the
    // button at the bottom, the gauges above them, and the table in the rest.
    Room foot = inner.takeBottom(_save->h(), gap);
    ui::place(*_save, foot.takeRight(_save->w(), gap));
    spread(*_slider, foot);
    Room gauges = inner.takeBottom(_total->h(), gap);
    ui::place(*_moral, gauges.takeLeft(_moral->w(), gap));
    ui::place(*_total, gauges.takeRight(_total->w(), gap));
    spread(*_detail, gauges);
    fill(*_players, inner);
}

}
