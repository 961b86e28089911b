/*
 * Turns what a player lacks, energy or time until he is healthy, into a number of heals, and
 * offers to spend one or all of them. setup() stores the data, listens to the player and calls
 * update(), which picks showInjury() or showEnergy(). Either of them sets _heals, on which the
 * tags, the enabled state and the full heal then depend. Each update signal of the player takes
 * the same path, so the panel follows him without another setup().
 */
#include "game/player/VPlayerHealComponent.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/C.h"
#include "game/CAssets.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "game/view/VHeaderCurrency.h"
#include "game/view/placeInside.h"

namespace game {

constexpr double BAR_WIDTH = 200, BAR_HEIGHT = 34;

void VPlayerHealComponent::construct()
{
    Container::construct();
    auto& theme = G::theme();
    _stock = add<VHeaderCurrency>("heals");
    _picture = &add<Image>(theme.texture("bank_heal_1", "misc"));
    _stateName = put(theme.createTextWhite());
    _stateName->setAutoSizeH(true);

    _energy = add<ProgressBar>();
    const auto& frame = theme.insetTexture;
    _energy->addBackground(theme.createScaleGridImage(frame));
    _energy->addBar(theme.createScaleGridImage({ theme.texture("progress_bar_green"), frame.scale9Grid }));
    _energy->addLabel(theme.createTextWhite());
    _energy->resize(BAR_WIDTH, BAR_HEIGHT);
    _bolt = &add<Image>(theme.texture("icon_big_energy"));
    _injury = put(theme.createIconLabelWhite(theme.texture("icon_injury")));

    _healOne = theme.createButton(" ", theme.texture("icon_energy"));
    // Both members are read at the tap, not here, where _healAll is still null.
    _healOne->click = [this] { return heal(1, *_healAll); };
    addHealButton(_healOne, "heal");
    _healAll = theme.createButtonMain(" ", theme.texture("icon_energy"));
    // Spends the number that the last update() has computed, so _heals must be current whenever
    // the button is enabled.
    _healAll->click = [this] { return heal(_heals, *_healOne); };
    addHealButton(_healAll, "heal-all");
}

void VPlayerHealComponent::addHealButton(const Ref<Button>& button, const std::string& name)
{
    auto& theme = G::theme();
    button->setName(name);
    button->label()->setSettings(theme.textSettingsDefault.aligned(HorizontalAlign::Left));
    button->addTag(theme.createIconLabelBlack(theme.texture("icon_heals")));
    button->maxClickDisabledTime = 0ms; // a second tap before the answer would spend as many heals on his energy
    addChild(button);
}

std::optional<Promise<>> VPlayerHealComponent::heal(int heals, Button& other)
{
    // Without a promise there is nothing to wait for, and the other button stays as it is.
    const auto work = _healFn(_player, heals);
    if (work)
        other.disableWhile(*work);
    return work;
}

void VPlayerHealComponent::setup(const Data& data)
{
    data.player.applyTo(_player);
    data.team.applyTo(_team);
    data.addHealsFn.applyTo(_stock->click);
    data.healFn.applyTo(_healFn);
    // Listens anew at each setup(), since the player may be another one. Without a player the
    // handle is empty.
    _onPlayer = _player ? _player->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    _stock->watch(_team);
    update();
}

void VPlayerHealComponent::cleanup()
{
    Container::cleanup();
    _onPlayer.end();
    _heals = 1;
}

void VPlayerHealComponent::update()
{
    // Without a player the texts and buttons stay as they were.
    if (!_player)
        return;
    const bool injured = _player->injured();
    _energy->setVisible(!injured);
    _bolt->setVisible(!injured);
    _injury->setVisible(injured);
    if (injured)
        showInjury();
    else
        showEnergy();
    // One heal is spent here even if the player needs more. The tag is 0 only if he needs none,
    // and then both buttons are disabled below.
    _healOne->setTextTag(_heals ? "1" : "0");
    _healAll->setTextTag(G::lang().number(_heals));
    for (const auto& button : { _healOne, _healAll })
        button->setEnabled(_heals > 0);
    // The new texts may have other widths, and the injury may have replaced the bar, so the row
    // must be centred again.
    centerState();
}

void VPlayerHealComponent::showInjury()
{
    const Lang& lang = G::lang();
    const double remaining = _player->injuryRemainingTime();
    // Rounds up, since a remainder takes a whole heal. If a heal took off 60 and 90 remained, 90 /
    // 60 = 1.5 would give 2 heals.
    _heals = toInt(std::ceil(remaining / C::HEAL_INJURY_TIME()));
    _stateName->setText(LangUtils::label(lang, "player.carac.injuryTime"));
    _injury->setText(Player::timeString(remaining));
    _healOne->setIconTexture(G::theme().texture("icon_injury"));
    _healOne->setTextLabel("-" + Player::timeString(C::HEAL_INJURY_TIME()));
    // The full heal has words instead of a figure here, so it needs no icon. showEnergy() sets the
    // icons of both buttons again when the injury is over.
    _healAll->setIconTexture(G::assets().emptyTexture);
    _healAll->setTextLabel(lang.t("infirmary.action.fullHeal"));
}

void VPlayerHealComponent::showEnergy()
{
    const double energy = _player->currentEnergy();
    // If a heal gave 10 and the energy were 45, 55 / 10 = 5.5 would give 6 heals. Full energy
    // gives 0, which disables both buttons.
    _heals = toInt(std::ceil((100 - energy) / C::HEAL_ENERGY()));
    _stateName->setText(LangUtils::label(G::lang(), "player.carac.energy"));
    _energy->setProgress(energy / 100);
    // Rounds down, so that 99.6 shows as 99% while a heal is still needed, and 100% means that the
    // player is full.
    _energy->label()->setText(LangUtils::percent(G::lang(), std::floor(energy)));
    for (const auto& button : { _healOne, _healAll })
        button->setIconTexture(G::theme().texture("icon_energy"));
    _healOne->setTextLabel("+" + LangUtils::percent(G::lang(), C::HEAL_ENERGY()));
    _healAll->setTextLabel(LangUtils::percent(G::lang(), 100));
}

// Places the counter of heals above, the buttons below, and the player's state between them.
void VPlayerHealComponent::resize(double width, double height)
{
    Container::resize(width, height);
    const double gap = G::theme().gap;
    _stock->setX(half(width - _stock->w()));

    const double buttonW = half(width - gap);
    _healAll->setX(buttonW + gap);
    for (const auto& button : { _healOne, _healAll }) {
        button->setW(buttonW);
        button->setY(height - button->h());
    }
    // The buttons must have their place by now: the bar stands three gaps above them, and the
    // bolt, the injury and the title are centred on the height of the bar.
    _energy->setY(_healOne->y() - 3 * gap - BAR_HEIGHT);
    _bolt->setY(_energy->y() + half(BAR_HEIGHT - _bolt->height()));
    _injury->setY(_energy->y() + half(BAR_HEIGHT - _injury->h()));
    _stateName->setY(_energy->y() + half(BAR_HEIGHT - _stateName->height()));

    centerState();

    const double top = _stock->h() + gap;
    // The picture comes last, because it fills what is left between the counter and the bar.
    placeInside(*_picture, { 0, top, width, _energy->y() - gap - top }, GROWN);
}

// Centres the player's energy or injury, with its title.
void VPlayerHealComponent::centerState()
{
    // Half of the bolt sticks out to the right of the bar, so it counts as part of the width. In a
    // panel of 400, with a title of 100 including its gap and a bolt of 40, the title starts at
    // (400 - 100 - 220) / 2 = 40, the bar at 140 and the bolt at 320. The bolt ends at 360, which
    // leaves 40 on both sides.
    const double title = _stateName->width() + G::theme().gap, bolt = half(_bolt->width());
    const double state = _injury->visible() ? _injury->w() : BAR_WIDTH + bolt;
    _stateName->setX(half(w() - title - state));
    _energy->setX(_stateName->x() + title);
    _injury->setX(_energy->x());
    _bolt->setX(_energy->x() + BAR_WIDTH - bolt);
}

}
