/*
 * Lets the manager choose a member's rights or exclude the member. setup() puts the given
 * functions directly on the two buttons and offers the rights up to the given maximum; the submit
 * function can read the choice through chosenRights().
 */
#include "society/guild/VMiniGameGuildMemberEdit.h"

#include "ui/Select.h"

namespace society {

constexpr double TEXT_WIDTH = 500, PARTS_GAP = 40, BUTTONS_GAP = 20;

void VMiniGameGuildMemberEdit::construct()
{
    _rights = put(theme->createSelect());
    _rights->setFormatText([this](const Value& rights) { return game.lang.t("lib.guilds.rights." + rights.toText()); });
    // A copy, so that the theme's own settings stay unchanged.
    auto letters = theme->dialogSettings.textSettings;
    letters.setAutoSizeV(true);
    _rightsExplanation = put(theme->createText(letters));
    _kick = put(theme->createButtonCancel(game.lang.t("lib.guilds.kick")));
    _submit = put(theme->createButtonMain(game.lang.t("lib.general.submit")));
    // Width and text come before the resize below, which needs the height of the wrapped text.
    _rightsExplanation->setWidth(TEXT_WIDTH);
    _rightsExplanation->setText(game.lang.t("lib.guilds.rights.details"));
    resize(TEXT_WIDTH, _rights->h() + _rightsExplanation->height() + _submit->h() + 2 * PARTS_GAP);
}

void VMiniGameGuildMemberEdit::setup(const Data& data)
{
    data.rightsMax.applyTo(_rightsMax);
    data.member.applyTo(_member);
    data.submitFn.applyTo(_submit->click);
    data.kickFn.applyTo(_kick->click);
    Select::Values all;
    // The maximum is included: with 2, the choices are 0, 1 and 2.
    for (std::uint32_t rights = 0; rights <= _rightsMax; ++rights)
        all.emplace_back(rights);
    _rights->setValues(std::move(all));
    _rights->setValue(_member->rights);
    // Managers can't exclude themselves here.
    _kick->setEnabled(_member->memberId != game.memberId());
}

int VMiniGameGuildMemberEdit::chosenRights() const { return toInt(_rights->value().number()); }

void VMiniGameGuildMemberEdit::layOut(Room inner)
{
    spread(*_rights, inner.takeTop(_rights->h(), PARTS_GAP));
    _rightsExplanation->setWidth(inner.width);
    ui::place(*_rightsExplanation, inner.takeTop(_rightsExplanation->height(), PARTS_GAP));
    Room row = inner.takeTop(_submit->h());
    // At a width of 500, each button gets 240 beside the gap of 20.
    spread(*_kick, row.takeLeft(std::floor((inner.width - BUTTONS_GAP) / 2), BUTTONS_GAP));
    spread(*_submit, row);
}

}
