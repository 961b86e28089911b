/*
 * Builds a panel for one play at a time: its title, drawing, type and side, with a row of buttons
 * below. The buttons and a tap on the drawing hand the play from the last show to the functions
 * set by the owner, so show has to come first. Contents and enabled states are set in show,
 * positions in resize.
 */
#include "game/strategy/VStrategyDetails.h"

#include "core/Lang.h"
#include "game/field/Field.h"
#include "game/field/VField.h"
#include "game/view/createLeft.h"
#include "ui/Button.h"

namespace game {

void VStrategyDetails::construct()
{
    Container::construct();
    auto& theme = G::theme();
    _title = put(createLeft(theme.textSettingsWhite)).get();
    _field = make<Field>();
    _field->init();
    _vfield = &add<VField>();
    _vfield->setHandCursor(true);
    const auto edit = [this] { editFn(_strategy); };
    _touch = make<TouchListener>(_vfield);
    _touch->click = edit;
    _type = put(createLeft(theme.textSettingsWhite)).get();
    _side = put(createLeft(theme.textSettingsWhite)).get();

    const auto addButton = [&](const Ref<Button>& button, Action click) {
        button->setW(Theme::buttonSmallW);
        button->click = std::move(click);
        return put(button);
    };
    const auto text = [](const char* key) { return G::lang().t(key); };
    _delete = addButton(theme.createButton(text("strategy.action.delete")), [this] { deleteFn(_strategy); });
    _edit = addButton(theme.createButtonMain(text("lib.general.edit")), edit);
    _clone = addButton(theme.createButtonMain(text("strategy.action.clone")), [this] { cloneFn(_strategy); });
}

// The play must not be null. A base play shows no side and can't be cloned even if it is editable.
// The drawing reacts to taps under the same condition as the edit button.
void VStrategyDetails::show(Ref<Strategy> strategy, bool canDelete)
{
    _strategy = std::move(strategy);
    const bool isBase = _strategy->isBase(), editable = _strategy->editable;
    _title->setText(_strategy->title());
    _type->setText(_strategy->typeName());
    _side->setText(
        isBase ? "" : G::lang().t(_strategy->offensive ? "strategy.type.offensive" : "strategy.type.defensive"));
    _field->fromStrategy(_strategy);
    _vfield->setup({ .field = _field });
    _vfield->setTouchable(editable);
    _delete->setEnabled(canDelete);
    _edit->setEnabled(editable);
    _clone->setEnabled(editable && !isBase);
}

void VStrategyDetails::resize(double width, double height)
{
    Container::resize(width, height);
    const double gap = G::theme().gap;
    _title->setWidth(width);
    _vfield->setY(_title->height() + gap);
    // Reserves the two texts, the buttons and the three gaps around them. With a height of 500, a
    // title of 20, texts of 20, buttons of 40 and a gap of 10, this is 110, which leaves 500 - 110
    // - 30 = 360 for the drawing.
    const double below = _type->height() + _side->height() + _delete->h() + 3 * gap;
    _vfield->resize(width, height - below - _vfield->y());
    _vfield->readjustSize();

    // Measured after readjustSize, so that the texts and buttons follow the size the drawing
    // really has.
    double y = _vfield->y() + _vfield->h() + gap;
    for (auto* const text : { _type, _side }) {
        text->setWidth(width);
        text->setY(y);
        y += text->height() + gap;
    }
    for (const auto& button : { _delete, _edit, _clone })
        button->setY(y);
    _clone->setX(_vfield->w() - _clone->w());
    _edit->setX(_clone->x() - gap - _edit->w());
}

}
