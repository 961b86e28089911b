/*
 * Lets the manager edit a play: the controls write each change straight into the play held in
 * _strategy, and the field view shows the drawing. The flow starts in init, which creates the
 * shared controls and then calls addControls for the rest. Later, setup stores what it is given
 * and, for a new play, goes through showStrategy to showControls. Since the controls exist before
 * there is a play, their listeners check for null.
 */
#include "game/strategy/VStrategyEditor.h"

#include "core/ArrayUtils.h"
#include "core/Lang.h"
#include "game/C.h"
#include "game/field/Field.h"
#include "game/strategy/VStrategyGroupItemSelect.h"
#include "game/view/createLeft.h"
#include "runtime/Text.h"
#include "ui/FrameListener.h"
#include "ui/Tabs.h"

namespace game {

// The controls on the left get this width, and the field gets what remains.
constexpr double COLUMN_WIDTH = 200;

// A type of play in a select.
class VStrategyTypeItemSelect : public ChoiceOf<std::string, VSelectItem> {
protected:
    void show(const std::string& type) override { label().setText(Strategy::typeName(type)); }
};

void VStrategyEditor::init()
{
    VPage::init();
    auto& theme = G::theme();
    const auto& lang = G::lang();
    settings.setPadding(int(theme.gap));
    addFog();

    _vfield = add<VField>();
    _vfield->setName("field");
    _frames = make<FrameListener>(_vfield.get(), [this](double elapsed) { _vfield->enterFrame(elapsed); });

    _group = put(theme.createHorizontalSelect<VStrategyGroupItemSelect>());
    _group->signalClick.listen(life(), [this] {
        // Only the play's groupId changes here; the plans' own lists of plays are left alone.
        if (const auto* const plan = _group->selected(); plan && _strategy)
            _strategy->groupId = (*plan)->groupId;
    });
    _nameInput = put(theme.createTextInput());
    _nameInput->setName("play-name");
    _nameInput->setPlaceHolder(lang.t("strategy.carac.name"));
    _nameInput->setMaxChars(int(C::INPUT_MAXCHARS()["strategyName"].number(0)));
    // The play gets the trimmed name at each change, but the input keeps its spaces until it loses
    // the focus. Trimming it while the manager types would remove the space after a first word
    // before the second one is typed.
    _nameInput->signalChange.listen(life(), [this] {
        if (_strategy)
            _strategy->name = trim(_nameInput->text());
    });
    _nameInput->signalBlur.listen(life(), [this] { _nameInput->setText(std::string(trim(_nameInput->text()))); });
    _testButton = put(theme.createButton(lang.t("strategy.action.test")));
    _saveButton = put(theme.createButtonMain(lang.t("strategy.action.save")));
    _helpButton = put(theme.createButtonHelp());
    _helpButton->setName("help");
    addControls();
}

void VStrategyEditor::addControls()
{
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _name = put(createLeft(theme.textSettingsWhite));
    // Needs the name already stored by the listener that init registers before calling
    // addControls, because the title is read from the play.
    _nameInput->signalChange.listen(life(), [this] {
        if (_strategy)
            _name->setText(_strategy->title());
    });
    _offensive = add<Tabs>(unsigned(theme.gap));
    _offensive->separator = make<Image>(theme.texture("btn_seperator"));
    // The order matters: index 0 is defensive and index 1 offensive, both when a tab is chosen and
    // in showControls.
    for (const auto* key : { "strategy.type.defensive", "strategy.type.offensive" })
        _offensive->addTab(theme.createButtonTab(lang.t(key)));
    // Centers the texts in what the separator leaves of the tabs.
    _offensive->tabs().front()->spacing.paddingR += theme.gap;
    _offensive->tabs().back()->spacing.paddingL += theme.gap;
    _offensive->signalTabChanged.listen(life(), [this] {
        if (!_strategy)
            return;
        _strategy->offensive = _offensive->selectedIndex() > 0;
        _typeFn();
    });
    _type = put(theme.createHorizontalSelect<VStrategyTypeItemSelect>());
    _type->signalClick.listen(life(), [this] {
        if (!_strategy)
            return;
        _strategy->type = *_type->selected();
        _typeFn();
    });
    _nextButton = put(theme.createButton(lang.t("strategy.action.next")));
    // Looks up _nextFn at the click, so setup can replace it without touching this button, which
    // doesn't exist if a subclass has its own addControls.
    _nextButton->click = [this] { return _nextFn(); };
    _nextButton->minClickDisabledTime = 500ms; // a double click doesn't also save the next play
}

// With the empty data from update, the play and its controls stay as they are, and only the field
// view and the test button are refreshed.
void VStrategyEditor::setup(const Data& data)
{
    data.strategy.applyTo(_strategy);
    data.strategyGroups.applyTo(_groups);
    data.field.applyTo(_field);
    data.typeFn.applyTo(_typeFn);
    data.testFn.applyTo(_testButton->click);
    data.saveFn.applyTo(_saveButton->click);
    data.nextFn.applyTo(_nextFn);
    data.helpFn.applyTo(_helpButton->click);
    // The name is only replaced with the play, so that the manager's typing isn't lost.
    if (data.strategy.isGiven() && _strategy)
        showStrategy();
    _vfield->setup({ .field = _field });
    // There is nothing to test without a field, on a base field or while a test is already
    // running.
    _testButton->setEnabled(_field && _field->mode != Field::MODE_STRATEGY_BASE && _field->mode != Field::MODE_TEST);
}

void VStrategyEditor::showStrategy()
{
    _nameInput->setText(_strategy->name);
    // A formation can't move to another plan, and neither can a plan's only play: a plan without plays is deleted.
    const auto isOwn = [this](const auto& plan) { return plan->groupId == _strategy->groupId; };
    const auto own = _strategy->group.lock();
    // A plan that holds just play 7 counts when play 7 is edited, but not when the edited play has
    // an id the plan doesn't know yet.
    const bool isOnly = own && own->strategies.size() == 1 && own->hasStrategyId(_strategy->strategyId);
    const auto plans = _strategy->isBase() || isOnly ? ArrayUtils::filter(_groups, isOwn) : _groups;
    _group->show(plans);
    _group->setSelectedIndex(int(std::ranges::find_if(plans, isOwn) - plans.begin()));
    showControls();
}

void VStrategyEditor::showControls()
{
    _name->setText(_strategy->title());
    _offensive->setSelectedIndex(_strategy->offensive ? 1 : 0);
    // The list has a single entry, so index 0 is the play's type.
    _type->show({ _strategy->type });
    _type->setSelectedIndex(0);
    for (auto* const control : each(_offensive, _testButton))
        control->setVisible(!_strategy->isBase());
}

// Each take shrinks the room, so the order decides who gets what: first the foot with the buttons,
// then the column, and the field last.
void VStrategyEditor::layOut(Room inner)
{
    const double gap = G::theme().gap;
    Room foot = inner.takeBottom(_saveButton->h(), gap);
    ui::place(*_helpButton, foot);
    spread(*_saveButton, foot.takeRight(Theme::buttonLargeW, gap));
    spread(*_nextButton, foot.takeRight(Theme::buttonMediumW));
    Room column = inner.takeLeft(COLUMN_WIDTH, gap);
    fill(*_vfield, inner);
    column.takeTop(gap);
    // A hidden control takes neither height nor gap, so for a base play the controls below move
    // up.
    const auto add = [&](DisplayObject& control, double below) {
        if (control.visible())
            spread(control, column.takeTop(control.layoutHeight(), below));
    };
    add(*_name, 2 * gap);
    add(*_group, gap);
    add(*_nameInput, gap);
    add(*_offensive, gap);
    add(*_type, 2 * gap);
    add(*_testButton, 0);
}

}
