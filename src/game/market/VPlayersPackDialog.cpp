/*
 * Shows three sample shirts, a countdown and a button with the price. init() builds the parts that
 * stay the same, and setup() fills in the price, the callback and the time. The timer only writes
 * the countdown; the closing is a separate delayed call that setup() starts from the same
 * remaining time.
 */
#include "game/market/VPlayersPackDialog.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/player/VPlayerPost.h"
#include "ui/Button.h"
#include "ui/IconLabel.h"

namespace game {

constexpr std::array POSTS { "D", "M", "A" };
constexpr double QUALITY = 30, SHIRT_DISTANCE = 130;
constexpr Millis CLOSES_AFTER = 1s;

void VPlayersPackDialog::init()
{
    VDialog::init();
    auto& theme = G::theme();
    const Lang& lang = G::lang();
    title->setText(lang.t("shop.premiumPack.title"));
    _description = put(theme.createTextWhite());
    _description->setAutoSizeV(true);
    _description->setText(lang.t("shop.premiumPack.description"));
    _shirts = add<Container>();
    // The number of shirts so far gives the position: 0, 130, then 260.
    for (const auto* post : POSTS)
        addShirt(post, double(_shirts->children().size()) * SHIRT_DISTANCE);
    _remainingTitle = put(theme.createTextWhite());
    _remainingTitle->setText(lang.t("shop.premiumPack.remainingTime"));
    _remaining = put(theme.createTextWhite());
    _timer = make<Timer>(_remaining);
    _buy = theme.createButtonMain();
    _buy->setName("buy");
    _buy->addTag(theme.createIconLabelBlack(theme.texture("icon_premium")));
    _buy->setW(Theme::buttonLargeW);
    _buy->centerTag();
    addButton(_buy);
}

// Adds a shirt with the player's post on it and his quality below.
void VPlayersPackDialog::addShirt(const std::string& post, double x)
{
    auto& theme = G::theme();
    auto& player = _shirts->add<Container>();
    player.setX(x);
    const auto& shirt = player.add<Image>(theme.texture("shirt_blue", "misc2"));
    auto& badge = player.add<VPlayerPost>();
    badge.setPost(post);
    badge.setPosition(half(shirt.width() - badge.width()), half(shirt.height() - badge.height()));
    const auto quality = player.put(theme.createIconLabelWhite(theme.texture("icon_quality")));
    quality->setHorizontalAlign(HorizontalAlign::Center);
    quality->setText(G::lang().number(QUALITY));
    quality->setW(shirt.width());
    quality->setY(shirt.height());
}

void VPlayersPackDialog::setup(const Data& data)
{
    const double remaining = data.remainingTime.value();
    data.buyFn.applyTo(_buy->click);
    // An offer that is already over shows 0, not a negative time.
    _timer->setTime(std::max(0.0, remaining) * 1ms);
    _buy->setTextTag(G::lang().number(data.price.value()));
    // The countdown stays at 0 for a second before the dialog goes: with 5000 ms remaining, it
    // closes after 6000 ms.
    _onEnd = delayedCall(shown(), remaining * 1ms + CLOSES_AFTER, [this] { closeByUser(); });
}

void VPlayersPackDialog::layOut(Room inner)
{
    const double gap = G::theme().gap;
    // The height of the text follows from its width, so the width has to be set before the height
    // is read below.
    _description->setWidth(inner.width);
    spread(*_description, inner.takeTop(_description->height(), gap));
    // Room is taken from the bottom upwards, so the time comes first and its title lands above it.
    // The shirts get what remains.
    spread(*_remaining, inner.takeBottom(_remaining->height()));
    spread(*_remainingTitle, inner.takeBottom(_remainingTitle->height(), gap));
    ui::place(*_shirts, inner, HorizontalAlign::Center);
}

}
