/*
 * Builds a tile once, in its constructor. partOf() first turns the type and the pack into a
 * picture, a quantity text and an icon. The constructor then stacks title, quantity and bonus
 * downwards while `top` follows them, and price and player card upwards while `bottom` follows
 * them. The picture gets the height that is left between the two, so it can only be placed after
 * them.
 */
#include "game/market/VPremiumPackItem.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/market/PremiumPack.h"
#include "game/strategy/VPlayerStrategyItem.h"
#include "game/team/Team.h"
#include "game/view/placeInside.h"
#include "runtime/display/Quad.h"
#include "services/payment/PaymentItem.h"
#include "ui/IconLabel.h"

#include <algorithm>

namespace game {

constexpr Color YELLOW = 0xffff00, GREEN = 0x00ff00, HEAD = 0x1f4a86;
constexpr int STORE_PICTURES = 5;
constexpr double PLUS_SIZE = 60, CARD_WIDTH = 200;
constexpr double CONTENT_HEIGHT = 280; // the same in all tiles, so that titles and prices are aligned

struct VPremiumPackItem::Part {
    std::string picture;
    std::string quantity;
    // Empty for a quantity that is shown without an icon.
    std::string icon {};
    std::string atlas = "misc";
};

VPremiumPackItem::Part VPremiumPackItem::partOf(const std::string& type, const PremiumPack& pack)
{
    const Lang& lang = G::lang();
    // The number of the picture follows the pack's index but stays from 1 to STORE_PICTURES: index
    // 0 gives payment_premium_1, and index 7 gives payment_premium_5.
    if (type == "payment")
        return { "payment_premium_" + std::to_string(std::clamp(pack.index + 1, 1, STORE_PICTURES)),
            (pack.item ? lang.number(pack.item->quantity) : "?") + " " + lang.t("general.premium") };
    if (type == "player") {
        const auto age = toText(pack.playerAge) + " " + lang.t("player.carac.ageSuffix");
        if (!pack.playerSalary)
            return { "shirt_blue", age, "", "misc2" };
        const auto salary = LangUtils::label(lang, "player.carac.salary", lang.number(pack.playerSalary));
        return { "shirt_blue", age + " - " + salary, "icon_money", "misc2" };
    }
    const auto plus = [&](unsigned amount) { return "+" + lang.number(amount); };
    const std::map<std::string_view, Part> parts {
        { "premium", { "payment_premium_3", plus(pack.premium), "icon_premium" } },
        { "money", { "bank_money_2", plus(pack.money), "icon_money" } },
        { "recruiterPoints", { "bank_recruitor_2", plus(pack.recruiterPoints), "icon_recruiterPoints" } },
        { "heals", { "bank_heal_3", plus(pack.heals), "icon_heals" } },
        { "leagueLevel", { "menu_championship", plus(pack.leagueLevel), "icon_championship" } },
        { "attributes", { "shirt_blue", plus(pack.attributes), "icon_quality", "misc2" } },
    };
    // Throws for a type that the table lacks, so a new kind of extra needs an entry above.
    return parts.at(type);
}

// `team.premiumPack` must be set. The size is set before any text is added, because addText()
// takes the width from the tile.
VPremiumPackItem::VPremiumPackItem(std::string type, const Team& team, double width, double height)
{
    auto& theme = G::theme();
    const Lang& lang = G::lang();
    const PremiumPack& pack = *team.premiumPack;
    const double gap = theme.gap;
    resize(width, height);
    const auto background = put(theme.createScaleGridImage(theme.mediumBlackUpTexture));
    background->setSize(width, height);
    // A line that ends where the middle of the scale grid begins. A bonus stretches it into a
    // band, so it is added before the texts that lie on it.
    auto& head = add<Quad>(width, 1, HEAD);
    head.setY(theme.mediumBlackUpTexture.scale9Grid.y - 1);

    const Part part = partOf(type, pack);
    const auto title = addText(lang.st("", "shop.premiumPack.title." + type), WHITE);
    // Centres a block of CONTENT_HEIGHT and insets it by a gap. In a tile 400 high with a gap of
    // 10, the title starts at 60 + 10 = 70 and the price ends at 400 - 70 = 330.
    const double margin = half(height - CONTENT_HEIGHT) + gap;
    title->setY(margin);
    const auto quantity = put(theme.createIconLabelWhite(part.icon.empty() ? nullptr : theme.texture(part.icon)));
    quantity->setHorizontalAlign(HorizontalAlign::Center);
    quantity->setText(part.quantity);
    quantity->setX(half(gap));
    quantity->setW(width - gap);
    // Without a title, the quantity moves up into its place.
    quantity->setY(title->text().empty() ? margin - half(gap) : title->y() + title->height());
    double top = quantity->y() + quantity->h();

    const bool paid = type == "payment";
    if (paid && pack.item && pack.item->bonus) {
        const auto bonus = addText("+" + lang.number(pack.item->bonus) + " " + lang.t("lib.payments.bonus"), YELLOW);
        bonus->setY(top + half(gap));
        top = bonus->y() + bonus->height();
        head.setHeight(top + half(gap) - head.y());
    }
    const auto price
        = paid ? addText(pack.item ? pack.item->price : "?", WHITE) : addText(lang.t("lib.payments.free"), GREEN);
    price->setY(height - margin - price->height());
    double bottom = price->y();
    if (type == "player") {
        addPlayer(pack, bottom);
        // The card is the last child that addPlayer() adds. If anything were added after it, the
        // picture would be fitted above the wrong object.
        bottom = children().back()->y();
    }

    auto& picture = add<Image>(theme.texture(part.picture, part.atlas));
    const double side = (paid ? 1 : 2) * gap;
    // Leaves a gap above and below the picture: with `top` 120, `bottom` 300 and a gap of 10, it
    // gets 160, from 130 to 290.
    placeInside(picture, { side, top + gap, width - 2 * side, bottom - 2 * gap - top });

    if (paid)
        return;
    auto settings = theme.textSettingsWhite;
    settings.size = PLUS_SIZE;
    const auto plus = put(theme.createText(settings));
    plus->setText("+");
    plus->setSize(PLUS_SIZE, PLUS_SIZE);
    // The centre of the plus lies one gap to the left of the tile: with a gap of 10, it reaches
    // from -40 to 20.
    plus->setPosition(-gap - half(PLUS_SIZE), half(height - plus->height()));
}

Ref<Text> VPremiumPackItem::addText(const std::string& text, Color color)
{
    const auto made = put(G::theme().createTextWhite());
    made->setColor(color);
    made->setText(text);
    made->setWidth(w());
    return made;
}

// Adds a player whose skills are all equal.
void VPremiumPackItem::addPlayer(const PremiumPack& pack, double bottom)
{
    const auto player = G::createPlayer();
    player->name = G::lang().t("shop.premiumPack.unknown");
    player->post = pack.playerPost;
    player->age = toInt(pack.playerAge);
    player->energy = 100;
    player->energySpeed = 0;
    player->updateTime = 0;
    for (const auto& skill : C::TRAINABLE_CARACS())
        player->set(skill, toInt(pack.playerQuality), {});
    auto& card = add<VPlayerStrategyItem>();
    card.setTouchable(false);
    card.setW(CARD_WIDTH);
    card.setData(player);
    // Comes after setW() and setData(), since it needs the height of the finished card.
    card.setPosition(half(w() - CARD_WIDTH), bottom - G::theme().gap - card.h());
}

}
