/*
 * Shows one setting of a plan as a row, and writes each change back to the setting. The row has
 * four looks: a slider with its value, one choice, a pair of choices for a substitution, or a thin
 * line if there is no setting. All controls are made once, and show only switches between them.
 * The texts of a choice are in the same order as values, so a selected index leads back to its
 * value. Both change handlers end in dispatchClick, which tells the list.
 */
#include "game/strategy/VStrategyCarac.h"

#include "core/ArrayUtils.h"
#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/strategy/StrategyGroup.h"
#include "game/view/VSelectItem.h"

#include <algorithm>

namespace game {

constexpr double VALUE_WIDTH = 35, CHOICE_MARGIN = 4, PAIR_GAP = 6;
constexpr double LINE = 3; // height of the line between groups of settings
constexpr double PERCENT_STEP = 0.01;
constexpr std::size_t MOST_VALUES = 10'000; // far more than anybody could choose from

// Settings with a list of values. All others have a slider.
constexpr std::string_view CHOICES[] { "match", "substitutionsOK", "passOrientation", "freeKickPlayerLeft",
    "freeKickPlayerRight", "cornerPlayerLeft", "cornerPlayerRight", "cornerTarget", "penaltyPlayer", "kickPlayer",
    "lineOutTarget", "engagementTarget", "quarter", "phase", "winning", "objectiveDistance", "touchdownDistance",
    "kickOnFourth", "transformation", "passDelay", "kickoffDistance", "kickoffDirection", "defenseFormation" };

// Units of the settings that aren't shown in percent.
constexpr std::pair<std::string_view, const char*> UNITS[] { { "freeKickDistance", "m" }, { "penaltyDistance", "m" },
    { "dropDistance", "m" }, { "passDistance", "m" }, { "fieldGoalDistance", "yd" }, { "freeKickminWall", "" },
    { "freeKickmaxWall", "" }, { "attackRuckCount", "" }, { "defenseRuckCount", "" }, { "lineOutCount", "" } };

void VStrategyCarac::construct()
{
    VItem::construct();
    auto& theme = G::theme();
    _name = addText(HorizontalAlign::Left);
    _name->setX(padding);
    _slider = put(theme.createSlider());
    _slider->setY(half(h() - _slider->h()));
    _slider->signalChange.listen(life(), [this](double progress) { sliderChangeHandler(progress); });
    _value = put(theme.createText(theme.textSettingsWhiteSmall.aligned(HorizontalAlign::Right)));
    _value->setWidth(VALUE_WIDTH);
    _value->setY(half(h() - _value->height()));
    for (auto* const choice : { &_choice, &_choice2 }) {
        *choice = put(theme.createHorizontalSelect<VSelectItem>());
        (*choice)->setH(h() - CHOICE_MARGIN);
        (*choice)->setY(half(CHOICE_MARGIN));
        (*choice)->signalClick.listen(life(), [this] { selectChangeHandler(); });
    }
}

void VStrategyCarac::show(const Ref<StrategyCarac>& carac)
{
    _carac = carac;
    VItem::setData(carac);
    const bool isSub = _carac && _carac->isSub();
    // A substitution is always a choice; other settings are found by name.
    const bool isChoice = isSub || (_carac && std::ranges::count(CHOICES, _carac->name));
    _slider->setVisible(_carac && !isChoice);
    _value->setVisible(_slider->visible());
    _choice->setVisible(isChoice);
    _choice2->setVisible(isSub);
    if (!_carac) {
        background()->setVisible(true);
        setShade("blue");
        _name->setText("");
    } else if (isSub) {
        showSubstitution();
    } else {
        const Lang& lang = G::lang();
        _name->setText(lang.or_("strategy.carac." + _carac->name, "player.carac." + _carac->name));
        isChoice ? showChoice() : showSlider();
    }
    // Keeps the size but lays the row out anew, since the height of the background depends on the
    // setting and the widths on whether the second choice is visible.
    resize(w(), h());
}

void VStrategyCarac::showSlider()
{
    _slider->enabled = _carac->group->editable;
    _value->setText(getValueLabel());
    _slider->setProgress(_carac->progress());
}

std::vector<double> VStrategyCarac::values() const
{
    const Value& range = _carac->range();
    std::vector<double> values;
    for (const Value& value : range["values"].items())
        values.push_back(value.toNumber());
    // Listed values come first. With neither a list nor a lower end, there is nothing to choose
    // from.
    if (!values.empty() || !range.has("min"))
        return values;
    const double step = range["step"].number(0);
    const double most = range["max"].number(0);
    // From 0 to 3 without a step, this gives 0, 1, 2, 3; with a step of 1.5, it gives 0, 1.5, 3. A
    // step of 0 or less counts as 1, as the loop would not get ahead otherwise.
    for (double value = range["min"].number(0); value <= most && values.size() < MOST_VALUES;
        value += step > 0 ? step : 1)
        values.push_back(value);
    return values;
}

std::string VStrategyCarac::textOf(double value) const
{
    const bool isListed = _carac->range()["values"].isList();
    // Values of a range count from 0 but are shown from 1, so 0 reads "1". Listed values are shown
    // as they are.
    const auto bare
        = isListed ? toText(value) + (_carac->name == "passDelay" ? G::lang().t("lib.time.s") : "") : toText(value + 1);
    // The key takes the value itself and not the number shown, so the first value of a range from
    // 0 ends in ".values.0".
    return G::lang().st(bare, "strategy.carac." + _carac->name + ".values." + toText(value));
}

void VStrategyCarac::showChoice()
{
    const auto choices = values();
    const auto texts = ArrayUtils::map(choices, [this](double value) { return textOf(value); });
    const auto chosen = std::ranges::find(choices, _carac->value());
    // If the setting's value isn't among the choices, -1 leaves the selection empty.
    fill(*_choice, texts, chosen == choices.end() ? -1 : int(chosen - choices.begin()), _carac->group->editable);
}

// Shows the shirt numbers: first of the players on the field, then of the bench.
void VStrategyCarac::showSubstitution()
{
    const int side = int(C::PLAYERS_PER_TEAM());
    const auto sub = _carac->subValues();
    const bool editable = _carac->group->editable;
    const auto show = [&](SelectOf<std::string>& choice, const std::string& chosen, int first, int last) {
        // The empty text comes first, so that a substitution can be left without a player.
        std::vector<std::string> texts { "" };
        for (int number = first; number <= last; ++number)
            texts.push_back(std::to_string(number));
        const auto found = std::ranges::find(texts, chosen);
        fill(choice, texts, found == texts.end() ? -1 : int(found - texts.begin()), editable);
    };
    show(*_choice, sub[0], 1, side);
    // With 11 players and at most 5 substitutions, the first choice offers 1 to 11 and the second
    // 12 to 21.
    show(*_choice2, sub[1], side + 1, side + 2 * int(C::MAX_SUBS()));
    // Substitutions count from 0, and are shown from 1.
    _name->setText(G::lang().t("strategy.carac.substitution", { { "value", _carac->subNumber() + 1 } }));
}

void VStrategyCarac::fill(
    SelectOf<std::string>& choice, const std::vector<std::string>& texts, int selected, bool editable)
{
    // In a locked plan, the choice gets the current text as its only entry, so there is nothing to
    // switch to.
    if (editable)
        choice.show(texts, selected);
    else
        choice.show({ selected < 0 ? "" : texts[std::size_t(selected)] }, 0);
}

std::string VStrategyCarac::getValueLabel()
{
    // A setting without an entry in UNITS is a share, shown in percent.
    const auto* const unit = std::ranges::find(UNITS, _carac->name, &std::pair<std::string_view, const char*>::first);
    const bool isShare = unit == std::end(UNITS);
    // Besides making the text, this sets the slider's step, as both depend on the same test.
    _slider->step = isShare ? PERCENT_STEP : -1;
    // A share of 0.456 becomes 46.
    const double shown = nearest(_carac->value() * (isShare ? 100 : 1));
    const Lang& lang = G::lang();
    if (isShare)
        return LangUtils::percent(lang, shown);
    return lang.number(shown) + lang.st(unit->second, std::string("lib.unit.") + unit->second);
}

void VStrategyCarac::sliderChangeHandler(double progress)
{
    if (!_carac)
        return;
    _carac->setProgress(progress);
    // Reads the progress back, so that the slider shows what the setting has made of it.
    _slider->setProgress(_carac->progress());
    _value->setText(getValueLabel());
    dispatchClick();
}

void VStrategyCarac::selectChangeHandler()
{
    // Without a selection the text is empty, like the first entry of a substitution.
    const auto textOf
        = [](const SelectOf<std::string>& choice) { return choice.selected() ? *choice.selected() : std::string(); };
    if (_carac->isSub())
        _carac->setSubValues({ textOf(*_choice), textOf(*_choice2) });
    else
        _carac->setValue(values()[std::size_t(_choice->selectedIndex())]);
    dispatchClick();
}

void VStrategyCarac::dispatchClick()
{
    if (!list())
        return;
    // Selects this row before the signal, so that a listener finds the changed setting as the
    // selected one.
    list()->setSelectedIndex(list()->indexOfRow(*this));
    list()->signalClick.dispatch();
}

void VStrategyCarac::setH(double h)
{
    VItem::setH(h);
    // Without a setting, the background shrinks to a line in the middle: in a row 23 high, it is 3
    // high and starts at 10.
    if (!_carac)
        background()->setHeight(LINE);
    // Goes back to 0 for a setting, since the same row may have been a line before.
    background()->setY(_carac ? 0 : half(h - LINE));
}

void VStrategyCarac::setW(double w)
{
    VItem::setW(w);
    const double middle = half(w);
    _value->setX(w - padding - VALUE_WIDTH);
    _slider->setX(middle);
    // Fills the room between the middle of the row and the value, so the value has to be placed
    // first.
    _slider->setW(_value->x() - middle - spacing);
    const bool isPair = _choice2->visible();
    _choice->setX(middle);
    // At a width of 412, a pair starts at 206 with 100 for each choice: the second begins at 306,
    // and 6 stay free at the right. A single choice reaches up to the padding.
    _choice->setW(isPair ? half(w - middle - PAIR_GAP) : w - middle - padding);
    _choice2->setX(middle + _choice->w());
    _choice2->setW(_choice->w());
    // The name keeps to the left half, so a long one doesn't run into the controls.
    _name->setWidth(middle - padding - spacing);
}

}
