#include "game/finance/VFinance.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/player/VPlayerItem.h"
#include "game/team/Team.h"

namespace game {

constexpr double MORAL_WIDTH = 210, TOTAL_WIDTH = 230;
constexpr Millis ROWS_FOLLOW = 100ms;

namespace {

    // What a player would earn, and how he would like that.
    class FinanceRow : public VPlayerItem {
    public:
        FinanceRow() { columnNumber = 3; }

        void setData(Ref<Object> item) override
        {
            VPlayerItem::setData(item);
            toggleIcon(*_salary, bool(player));
            _salary->setText(player ? G::lang().number(player->tmpSalary) : G::lang().t("player.carac.salary"));
            if (player)
                showMoral(player->tmpMoral());
        }
        void setW(double w) override
        {
            VPlayerItem::setW(w);
            _age->setX(columnX(0));
            _moral->setX(columnX(1));
            _salary->setX(columnX(2));
        }

    protected:
        void construct() override
        {
            VPlayerItem::construct();
            _age->setVisible(true);
            _moral->setVisible(true);
            _salary = addIconLabel("icon_money");
            _salary->setW(columnWidth);
        }

    private:
        IconLabel* _salary = nullptr;
    };

}

void VFinance::init()
{
    VPage::init();
    auto& theme = G::theme();
    title->setText(G::lang().t("building.type.finance.name"));
    title->setVisible(false);
    _players = theme.createInfiniteList<FinanceRow>();
    _players->signalClick.listen(life(), [this] {
        if (const auto player = _players->selectedItem())
            _selectPlayerFn(Ref(static_cast<Player*>(player.get())));
    });
    addChild(_players);
    _moral = addGauge("moral");
    _moral->setW(MORAL_WIDTH);
    _total = addGauge("money");
    _total->setW(TOTAL_WIDTH);
    auto settings = theme.textSettingsWhite;
    settings.horizontalAlign = HorizontalAlign::Right;
    _detail = theme.createText(settings);
    addChild(_detail);
    _slider = theme.createSlider();
    _slider->signalChange.listen(life(), [this] { onMoved(); });
    addChild(_slider);
    _save = theme.createButtonMain(G::lang().t("finance.action.save"));
    _save->setName("save");
    _save->setW(Theme::buttonMediumW);
    _save->click = [this] { return _saveFn(_slider->progress() * 100); };
    addChild(_save);
    _timer = make<Timer>(_save->label(), G::lang().t("finance.action.save"));
}

Ref<VHeaderCurrency> VFinance::addGauge(const std::string& type)
{
    const auto gauge = make<VHeaderCurrency>(type);
    gauge->badge().setVisible(false);
    gauge->setTouchable(false);
    addChild(gauge);
    return gauge;
}

void VFinance::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.sponsor.applyTo(_sponsor);
    data.selectPlayerFn.applyTo(_selectPlayerFn);
    data.saveFn.applyTo(_saveFn);
    _onTeam = _team->signalUpdated.listen(shown(), [this] { update(); });
    show();
}

void VFinance::update()
{
    const double top = _players->content().y();
    show();
    _players->scrollTo(0, top);
}

void VFinance::show()
{
    _moralChanged = false;
    for (const auto& player : _team->players)
        player->tmpSalary = player->salary;
    _slider->setProgress(_team->moral() / 100);
    _players->setItems(insertHeader({ _team->players.begin(), _team->players.end() }));
    showMoral(_team->moral());
    showTotals();
    showLock();
}

void VFinance::onMoved()
{
    const double moral = 100 * _slider->progress();
    for (const auto& player : _team->players)
        player->tmpSalary = player->neededSalary(moral);
    _moralChanged = true;
    showMoral(moral);
    showTotals();
    showLock();
    _onRows = delayedCall(shown(), ROWS_FOLLOW, [this] { _players->updateItems(); });
}

void VFinance::showMoral(double moral)
{
    _moral->setTextLabel(G::lang().t("player.carac.moral") + ": " + toText(std::floor(moral)) + "%");
    _moral->setIconTexture(G::theme().texture(VPlayerItem::moralIcon(moral)));
}

void VFinance::showTotals()
{
    const Lang& lang = G::lang();
    double salaries = 0;
    for (const auto& player : _team->players)
        salaries += player->tmpSalary;
    _detail->setText(lang.t("finance.carac.sponsor") + ": " + lang.numberShort(_sponsor) + " - "
        + lang.t("finance.carac.salaries") + ": " + lang.number(salaries) + " =");
    const double total = _sponsor - salaries;
    _total->setTextLabel((total > 0 ? "+" : "") + lang.number(total) + "/" + lang.t("lib.time.d"));
}

void VFinance::showLock()
{
    const double remaining = _team->changeSalaryTime - TimeUtils::now();
    const bool locked = remaining > 0;
    _slider->setTouchable(!locked);
    _slider->cursor()->setVisible(!locked);
    _save->setEnabled(!locked && _moralChanged);
    _timer->setTime(locked ? remaining * 1ms : 0ms);
    _onUnlocked = locked ? delayedCall(shown(), remaining * 1ms, [this] { showLock(); }) : Handle();
}

void VFinance::resize(double width, double height)
{
    VPage::resize(width, height);
    if (!_timer)
        return;
    const double gap = G::theme().gap;
    _save->setX(innerR() - _save->w());
    _save->setY(innerB() - _save->h());
    _slider->setX(innerL());
    _slider->setW(_save->x() - gap - innerL());
    _slider->setY(_save->y() + half(_save->h() - _slider->height()));
    const double gauges = _save->y() - gap - _total->h();
    _moral->setX(innerL());
    _total->setX(innerR() - _total->w());
    _detail->setX(_moral->x() + _moral->w() + gap);
    _detail->setWidth(_total->x() - gap - _detail->x());
    for (const Ref<DisplayObject>& part : std::initializer_list<Ref<DisplayObject>> { _moral, _total, _detail })
        part->setY(gauges + half(_total->h() - part->layoutHeight()));
    _players->setX(innerL());
    _players->setY(innerT());
    _players->resize(innerW(), gauges - gap - innerT());
}

}
