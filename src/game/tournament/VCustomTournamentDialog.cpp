#include "game/tournament/VCustomTournamentDialog.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/VSelectItem.h"
#include "runtime/Box.h"
#include "runtime/Text.h"

namespace game {

constexpr double CONTROL_WIDTH = 220;

class VTournamentChoice : public VSelectItem {
public:
    void setData(Ref<Object> item) override
    {
        VSelectItem::setData(item);
        label().setText(labelOf(item));
    }
};

void VCustomTournamentDialog::init()
{
    VDialog::init();
    isModal = true;
    title->setText(G::lang().t("tournament.custom.title"));
    _divider = make<Image>(G::theme().texture("tabset_divider"));
    addChild(_divider);
    initJoining();
    initCreation();
}

void VCustomTournamentDialog::initJoining()
{
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _picture = make<Image>(theme.texture("menu_tournament", "misc"));
    addChild(_picture);
    _codeLabel = theme.createTextWhite();
    _codeLabel->setText(lang.t("tournament.custom.code") + ":");
    addChild(_codeLabel);
    _code = theme.createTextInput(unsigned(CONTROL_WIDTH));
    addChild(_code);
    _join = theme.createButtonMain(lang.t("tournament.action.join"));
    _join->setW(CONTROL_WIDTH);
    _join->click = [this] { return join(); };
    addChild(_join);
}

void VCustomTournamentDialog::initCreation()
{
    auto& theme = G::theme();
    const auto& lang = G::lang();
    _description = theme.createTextWhiteSmall();
    _description->setText(lang.t("tournament.custom.description"));
    addChild(_description);
    for (const auto& [label, key] :
        { std::pair(&_sizeLabel, "tournament.custom.size"), std::pair(&_timeLabel, "tournament.custom.preparation") }) {
        *label = theme.createTextWhite();
        (*label)->setText(lang.t(key) + ":");
        addChild(*label);
    }
    for (auto* choice : { &_size, &_time }) {
        *choice = theme.createHorizontalSelect<VTournamentChoice>();
        (*choice)->setW(CONTROL_WIDTH);
        addChild(*choice);
    }
    _create = theme.createButtonMain(lang.t("tournament.action.create"));
    _create->addTag(theme.createIconLabelBlack(theme.texture("icon_premium")));
    _create->setW(CONTROL_WIDTH);
    _create->click = [this] { return create(); };
    addChild(_create);
}

void VCustomTournamentDialog::setup(const Data& data)
{
    data.maxTeams.applyTo(_maxTeams);
    data.waitTimes.applyTo(_waitTimes);
    data.joinFn.applyTo(_joinFn);
    data.createFn.applyTo(_createFn);
    int price = 0;
    data.creationPrice.applyTo(price);
    _create->setTextTag(G::lang().number(price));

    HorizontalSelect::Items sizes, times;
    for (const int teams : _maxTeams)
        sizes.push_back(boxed(teams));
    for (const double time : _waitTimes)
        times.push_back(boxed(toText(nearest(time / C::HOUR)) + "h"));
    _size->setItems(std::move(sizes));
    _time->setItems(std::move(times));
    _size->setSelectedIndex(1);
    _time->setSelectedIndex(1);
}

// The server's codes have capitals only.
Promise<> VCustomTournamentDialog::join()
{
    const auto code = toUpper(_code->text());
    _code->setText(code);
    return code.empty() ? resolvedWith() : _joinFn(code).value_or(resolvedWith());
}

Promise<> VCustomTournamentDialog::create()
{
    const int teams = _maxTeams.at(std::size_t(_size->selectedIndex()));
    return _createFn(teams, _waitTimes.at(std::size_t(_time->selectedIndex()))).value_or(resolvedWith());
}

void VCustomTournamentDialog::cleanup()
{
    VDialog::cleanup();
    _code->setText("");
}

void VCustomTournamentDialog::resize(double width, double height)
{
    VDialog::resize(width, height);
    if (!_create)
        return;
    const double gap = G::theme().gap, column = half(innerW()) - gap, right = innerR() - column;
    _divider->setHeight(std::min(_divider->texture()->height(), innerH()));
    _divider->setX(half(width - _divider->width()));
    _divider->setY(innerT() + half(innerH() - _divider->height()));

    const auto place = [&](auto& part, double left, double y) {
        part.setX(left + half(column - Container::getWidth(part)));
        part.setY(y);
    };
    for (const auto& [text, left] : { std::pair(_codeLabel, innerL()), std::pair(_description, right),
             std::pair(_sizeLabel, right), std::pair(_timeLabel, right) })
        text->setWidth(column);
    const double buttons = innerB() - _join->h();
    place(*_join, innerL(), buttons);
    place(*_code, innerL(), buttons - gap - _code->h());
    place(*_codeLabel, innerL(), _code->y() - _codeLabel->height());
    _picture->scaleInBounds(unsigned(column), unsigned(std::max(_codeLabel->y() - gap - innerT(), 1.0)));
    place(*_picture, innerL(), innerT());

    place(*_create, right, buttons);
    place(*_time, right, buttons - gap - _time->h());
    place(*_timeLabel, right, _time->y() - _timeLabel->height());
    place(*_size, right, _timeLabel->y() - gap / 2 - _size->h());
    place(*_sizeLabel, right, _size->y() - _sizeLabel->height());
    place(*_description, right, innerT());
    _description->setHeight(std::max(_sizeLabel->y() - innerT(), 1.0));
}

}
