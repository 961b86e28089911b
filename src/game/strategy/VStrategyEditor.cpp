#include "game/strategy/VStrategyEditor.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/field/Field.h"
#include "game/strategy/StrategyGroup.h"
#include "game/strategy/VStrategyGroupItemSelect.h"
#include "runtime/Text.h"
#include "ui/Button.h"
#include "ui/FrameListener.h"

#include <algorithm>

namespace game {

constexpr double PLAN_WIDTH = 228, NAME_WIDTH = 180; // least widths

void VStrategyEditor::init()
{
    VPage::init();
    auto& theme = G::theme();
    const auto& lang = G::lang();
    settings.setPadding(int(theme.gap));
    addFog();

    _vfield = add<VField>();
    _vfield->setName("field");
    _vfield->zoom = 1;
    _frames = make<FrameListener>(_vfield.get(), [this](double elapsed) { _vfield->enterFrame(elapsed); });

    _group = theme.createHorizontalSelect<VStrategyGroupItemSelect>();
    _group->signalClick.listen(life(), [this] {
        if (const auto* const plan = _group->selected(); plan && _strategy)
            _strategy->groupId = (*plan)->groupId;
    });
    _name = theme.createTextInput(unsigned(NAME_WIDTH));
    _name->setName("play-name");
    _name->setPlaceHolder(lang.t("strategy.carac.name"));
    _name->setMaxChars(int(C::INPUT_MAXCHARS()["strategyName"].number(0)));
    _name->signalChange.listen(life(), [this] {
        if (_strategy)
            _strategy->name = trim(_name->text());
    });
    _name->signalBlur.listen(life(), [this] { _name->setText(std::string(trim(_name->text()))); });
    _test = theme.createButton(lang.t("strategy.action.test"));
    _save = theme.createButtonMain(lang.t("strategy.action.save"));
    for (const auto& button : { _test, _save })
        button->setW(Theme::buttonSmallW);
    _help = put(theme.createButtonHelp());
    _help->setName("help");
    for (auto* control : each<Container>(_group, _name, _test, _save))
        addControl(0, control);
}

void VStrategyEditor::addControl(std::size_t place, Ref<Container> control)
{
    addChild(control);
    _controls.insert(_controls.begin() + std::ptrdiff_t(place), std::move(control));
}

void VStrategyEditor::setup(const Data& data)
{
    data.strategy.applyTo(_strategy);
    data.strategyGroups.applyTo(_groups);
    data.field.applyTo(_field);
    data.testFn.applyTo(_test->click);
    data.saveFn.applyTo(_save->click);
    data.helpFn.applyTo(_help->click);
    // The name is only replaced with the play, so that the manager's typing isn't lost.
    if (data.strategy.isGiven() && _strategy)
        showStrategy();
    _vfield->setup({ .field = _field });
    _test->setEnabled(_field && _field->mode != Field::MODE_STRATEGY_BASE && _field->mode != Field::MODE_TEST);
}

void VStrategyEditor::showStrategy()
{
    _name->setText(_strategy->name);
    const auto own = std::ranges::find(_groups, _strategy->groupId, [](const auto& plan) { return plan->groupId; });
    _group->show(_groups);
    _group->setSelectedIndex(own == _groups.end() ? -1 : int(own - _groups.begin()));
}

void VStrategyEditor::layOut(Room inner)
{
    const double gap = G::theme().gap;
    Room foot = inner.takeBottom(_save->h(), gap);
    ui::place(*_help, foot);
    // The name of the play gets the free width first, up to twice its least width. The choice of the plan gets the
    // rest.
    _group->setW(PLAN_WIDTH);
    _name->setW(NAME_WIDTH);
    double room = foot.width - _help->w();
    for (const auto& control : _controls)
        room -= control->visible() ? control->w() + gap : 0;
    _name->setW(NAME_WIDTH + std::clamp(room, 0.0, NAME_WIDTH));
    _group->setW(PLAN_WIDTH + std::clamp(room - NAME_WIDTH, 0.0, PLAN_WIDTH));
    for (const auto& control : _controls)
        if (control->visible())
            ui::place(*control, foot.takeRight(control->w(), gap));
    fill(*_vfield, inner);
}

}
