/*
 * Presents the club's premium pack as a row of tiles: the payment first, then one for each thing
 * that the pack contains. setup() needs a team with a pack, and a league if the pack raises the
 * league level. It builds the tiles first, because the width of the description and of the dialog
 * follow from them, and then starts the animation. Once a second, a frame listener renews the
 * remaining time and closes the dialog when the offer is over.
 */
#include "game/market/VPremiumPackDialog.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/building/Building.h"
#include "game/league/League.h"
#include "game/market/PremiumPack.h"
#include "game/market/VPremiumPackItem.h"
#include "game/team/Team.h"
#include "game/view/VFirework.h"
#include "services/payment/PaymentItem.h"
#include "ui/Button.h"

namespace game {

constexpr double HEIGHT = 490;
constexpr double MARGIN = 30; // distance to the edges of the screen; if many tiles don't fit, they shrink
constexpr double PAYMENT_W = 200, PAYMENT_H = 320, PLAYER_W = 260, TILE_W = 170, TILE_H = 280;
constexpr Millis SLIDES_AFTER = 500ms, TILE_TIME = 800ms, NEXT_TILE = 200ms;
constexpr double TILE_SCALE = 0.8;

void VPremiumPackDialog::init()
{
    constexpr Color YELLOW = 0xffff00;
    VDialog::init();
    auto& theme = G::theme();
    const Lang& lang = G::lang();
    title->setText(lang.t("shop.premiumPack.title"));
    title->setColor(YELLOW);
    _tiles = add<Container>();
    _description = put(theme.createTextWhiteSmall());
    _description->setAutoSizeV(true);
    _remaining = put(theme.createIconLabelWhite(theme.texture("icon_time")));
    _remaining->setHorizontalAlign(HorizontalAlign::Center);
    _buy = theme.createButtonMain(lang.t("lib.general.buy"));
    _buy->setName("buy");
    _buy->setW(Theme::buttonMediumW);
    addButton(_buy);
    _firework = make<VFirework>();
    // Inserted at the title's index, the firework is drawn below the title.
    insertChild(_firework, indexOf(*title));
    _frames = make<FrameListener>(this, [this](double seconds) {
        _sinceUpdate += seconds;
        if (_sinceUpdate >= 1) {
            // Keeps only the fraction, so the rhythm doesn't drift: after 2.3 seconds there is one
            // update, and 0.3 counts towards the next.
            _sinceUpdate -= std::floor(_sinceUpdate);
            showTime();
            closeIfOver();
        }
    });
}

void VPremiumPackDialog::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.league.applyTo(_league);
    data.buyFn.applyTo(_buy->click);
    addTiles();
    _description->setWidth(_tiles->layoutWidth());
    _description->setText(promotionText());
    const auto& item = _team->premiumPack->item;
    _buy->setTextLabel(LangUtils::label(G::lang(), "lib.general.buy", item ? item->price : "?"));
    // closeIfOver() may have disabled the button when the dialog was shown before.
    _buy->setEnabled(true);
    showTime();
    // Only a text that exists makes the dialog higher: 40 of text and a gap of 10 give 490 + 50 =
    // 540. layOut() makes the same test.
    const double text = _description->text().empty() ? 0 : _description->height() + G::theme().gap;
    resize(_tiles->layoutWidth() + settings.paddingH(), HEIGHT + text);
    slideTilesIn();
    _firework->play();
}

void VPremiumPackDialog::addTiles()
{
    const PremiumPack& pack = *_team->premiumPack;
    // setup() can run again, so the tiles of the former pack have to go.
    _tiles->removeChildren(0, -1, true);
    const auto add = [this](const char* type, double width, double height) {
        _tiles->add<VPremiumPackItem>(type, *_team, width, height);
    };
    add("payment", PAYMENT_W, PAYMENT_H);
    if (!pack.playerPost.empty())
        add("player", PLAYER_W, TILE_H);
    for (const auto& [type, amount] : { std::pair("premium", pack.premium), std::pair("money", pack.money),
             std::pair("recruiterPoints", pack.recruiterPoints), std::pair("heals", pack.heals),
             std::pair("leagueLevel", pack.leagueLevel), std::pair("attributes", pack.attributes) })
        if (amount)
            add(type, TILE_W, TILE_H);
    // The row is as high as its highest tile, the payment. The others are 280 high and centred,
    // which leaves 20 above and below.
    _tiles->setH(PAYMENT_H);
    LayoutHorizontal line(*_tiles, 2 * G::theme().gap, "left", "center");
    line.update();
    _tiles->setW(line.childrenWidth());
    // Shrinks a row that is too wide but never enlarges one. With a screen of 1000, a padding of
    // 40 and tiles of 1200 in all, the scale is (1000 - 60 - 40) / 1200 = 0.75.
    _tiles->setScale(std::min(1.0, (G::theme().width() - 2 * MARGIN - settings.paddingH()) / _tiles->w()));
}

// The tile of the payment slides out of the middle, and the others grow beside it.
void VPremiumPackDialog::slideTilesIn()
{
    const auto& tiles = _tiles->children();
    // addTiles() always adds the payment first, so this tile exists.
    auto& first = *tiles[0];
    tween(first, TILE_TIME).delay(SLIDES_AFTER).from(X, half(_tiles->w() - PAYMENT_W)).to(X, first.x()).ease(cubicOut);
    // Must follow the tween, which reads the tile's final x above. It also keeps the tile in the
    // middle until the delay is over.
    first.setX(half(_tiles->w() - PAYMENT_W));
    for (std::size_t i = 1; i < tiles.size(); ++i) {
        auto& tile = *tiles[i];
        // The tile grows around the middle of its height. Its y moves by the same 140, so that the
        // new pivot doesn't shift it.
        tile.setPivotY(half(TILE_H));
        tile.setY(tile.y() + half(TILE_H));
        tile.setAlpha(0);
        tile.setScale(TILE_SCALE);
        // The second tile starts after 800 + 200 = 1000 ms and each further one 200 ms later, so
        // the second sets out before the payment arrives at 1300 ms.
        tween(tile, TILE_TIME).delay(TILE_TIME + double(i) * NEXT_TILE).to(SCALE, 1).to(ALPHA, 1).ease(elasticOut);
    }
}

// Tells how far the club rises at the end of the season, with and without the offer.
std::string VPremiumPackDialog::promotionText() const
{
    const PremiumPack& pack = *_team->premiumPack;
    if (!pack.leagueLevel)
        return {};
    // At level 5 with a rise of 1, a pack with 2 levels gives 6 without the offer and 8 with it.
    const int next = _team->level + _league->riseOf(int(_team->leagueRanking));
    return G::lang().t(
        pack.attributes ? "shop.premiumPack.description.leagueLevel" : "shop.premiumPack.description.level",
        Value::record({ { "nextLeagueLevel", next }, { "newNextLeagueLevel", next + int(pack.leagueLevel) },
            { "attributes", int(pack.attributes) } }));
}

void VPremiumPackDialog::showTime()
{
    const auto left = Building::timeString(_team->remainingPremiumPackTime());
    _remaining->setText(G::lang().t("shop.premiumPack.remainingTime") + " " + left);
}

void VPremiumPackDialog::closeIfOver()
{
    if (_team->remainingPremiumPackTime() > 0)
        return;
    // Disabled first, so that nobody can buy while the dialog closes.
    _buy->setEnabled(false);
    closeByUser();
}

void VPremiumPackDialog::layOut(Room inner)
{
    const double gap = G::theme().gap;
    _firework->setX(half(w()));
    spread(*_remaining, inner.takeBottom(_remaining->h(), gap));
    if (!_description->text().empty())
        spread(*_description, inner.takeBottom(_description->height(), gap));
    ui::place(*_tiles, inner, HorizontalAlign::Center);
}

}
