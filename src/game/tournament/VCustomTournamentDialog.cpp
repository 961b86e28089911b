/*
 * Lets the manager enter the code of a private tournament on the left, or choose size and waiting
 * time for a new one on the right. init() builds both halves once, and setup() then fills in
 * choices, price and callbacks. The two main buttons hand the input to those callbacks and return
 * their promises. cleanup() empties the code for the next opening.
 */
#include "game/tournament/VCustomTournamentDialog.h"

#include "core/ArrayUtils.h"
#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/VSelectItem.h"
#include "runtime/Text.h"
#include "ui/Button.h"

namespace game {

constexpr double CONTROL_WIDTH = 220, UNDER_LABEL = 5;

void VCustomTournamentDialog::init()
{
    VDialog::init();
    isModal = true;
    settings.isCloseableOutside = false;
    title->setText(G::lang().t("tournament.custom.title"));
    _divider = add<Image>(G::theme().texture("tabset_divider"));
    initJoining();
    initCreation();
}

void VCustomTournamentDialog::initJoining()
{
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _picture = add<Image>(theme.texture("menu_tournament", "misc"));
    _codeLabel = put(theme.createTextWhite());
    _codeLabel->setText(LangUtils::label(lang, "tournament.custom.code"));
    _code = put(theme.createTextInput(unsigned(CONTROL_WIDTH)));
    _join = put(theme.createButtonMain(lang.t("tournament.action.join")));
    _join->setW(CONTROL_WIDTH);
    _join->click = [this] { return join(); };
    _code->signalChange.listen(life(), [this] { checkCode(); });
    // Disables the button from the start, as the field is still empty and no change has been
    // signalled.
    checkCode();
}

void VCustomTournamentDialog::initCreation()
{
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _description = put(theme.createTextWhiteSmall());
    _description->setText(lang.t("tournament.custom.description"));
    for (const auto& [label, key] :
        { std::pair(&_sizeLabel, "tournament.custom.size"), std::pair(&_timeLabel, "tournament.custom.preparation") }) {
        *label = put(theme.createTextWhite());
        (*label)->setText(LangUtils::label(lang, key));
    }
    // The loop goes over the addresses of the members, so that the new controls end up in the
    // members themselves.
    for (auto* choice : { &_size, &_time }) {
        *choice = put(theme.createHorizontalSelect<VSelectItem>());
        (*choice)->setW(CONTROL_WIDTH);
    }
    _create = put(theme.createButtonMain(lang.t("tournament.action.create")));
    _create->addTag(theme.createIconLabelBlack(theme.texture("icon_premium")));
    _create->setW(CONTROL_WIDTH);
    _create->click = [this] { return create(); };
}

void VCustomTournamentDialog::setup(const Data& data)
{
    // Values left out keep what an earlier call stored, and the lists below are shown again from
    // the stored values.
    data.maxTeams.applyTo(_maxTeams);
    data.waitTimes.applyTo(_waitTimes);
    data.joinFn.applyTo(_joinFn);
    data.createFn.applyTo(_createFn);
    _create->setTextTag(G::lang().number(data.creationPrice.value()));

    _size->show(ArrayUtils::map(_maxTeams, [](int teams) { return std::to_string(teams); }));
    // A waiting time of 7,200,000 milliseconds becomes 2, followed by the sign for hours.
    _time->show(ArrayUtils::map(
        _waitTimes, [](double time) { return toText(nearest(time / C::HOUR)) + G::lang().t("lib.time.h"); }));
    _size->setSelectedIndex(1);
    _time->setSelectedIndex(1);
}

// Blanks are trimmed first, so a code of nothing but blanks keeps the button disabled.
void VCustomTournamentDialog::checkCode() { _join->setEnabled(!trim(_code->text()).empty()); }

// Codes consist of capital letters only.
Promise<> VCustomTournamentDialog::join()
{
    const auto code = toUpper(trim(_code->text()));
    _code->setText(code);
    return _joinFn(code).value_or(resolvedWith());
}

Promise<> VCustomTournamentDialog::create()
{
    // The index counts in the stored list, which has the order of the labels made in setup(). If
    // nothing were selected, a negative index would become huge and at() would throw.
    const int teams = _maxTeams.at(std::size_t(_size->selectedIndex()));
    return _createFn(teams, _waitTimes.at(std::size_t(_time->selectedIndex()))).value_or(resolvedWith());
}

void VCustomTournamentDialog::cleanup()
{
    VDialog::cleanup();
    _code->setText("");
    checkCode();
}

void VCustomTournamentDialog::layOut(Room inner)
{
    const double gap = G::theme().gap, column = half(inner.width) - gap;
    // Cutting both columns off leaves a strip of twice the gap for the divider: of a width of 600
    // and a gap of 10, two columns of 290 and a strip of 20.
    Room joining = inner.takeLeft(column), creation = inner.takeRight(column);
    _divider->setHeight(std::min(_divider->texture()->height(), inner.height));
    ui::place(*_divider, inner, HorizontalAlign::Center);

    // Both halves are filled from the bottom up, so the picture here and the description on the
    // other side get the height that is left.
    ui::place(*_join, joining.takeBottom(_join->h(), gap), HorizontalAlign::Center);
    ui::place(*_code, joining.takeBottom(_code->h(), UNDER_LABEL), HorizontalAlign::Center);
    spread(*_codeLabel, joining.takeBottom(_codeLabel->height(), gap));
    // The lower limit of 1 keeps a negative height away from the conversion to unsigned.
    _picture->scaleInBounds(unsigned(column), unsigned(std::max(joining.height, 1.0)));
    ui::place(*_picture, joining.takeTop(_picture->height()), HorizontalAlign::Center);

    ui::place(*_create, creation.takeBottom(_create->h(), gap), HorizontalAlign::Center);
    ui::place(*_time, creation.takeBottom(_time->h(), UNDER_LABEL), HorizontalAlign::Center);
    spread(*_timeLabel, creation.takeBottom(_timeLabel->height(), gap / 2));
    ui::place(*_size, creation.takeBottom(_size->h(), UNDER_LABEL), HorizontalAlign::Center);
    spread(*_sizeLabel, creation.takeBottom(_sizeLabel->height()));
    fill(*_description, creation);
}

}
