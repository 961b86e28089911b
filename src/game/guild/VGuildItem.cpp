/*
 * Fills a row of a guild list, or the row with the column titles if the guild is null. construct()
 * builds the parts once, show() fills them for each guild, and setW() places them from left to
 * right. The last column depends on the ranking type of the VGuilds page that holds the row;
 * without such a page, it shows fans.
 */
#include "game/guild/VGuildItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/country/VFlag.h"
#include "game/guild/VGuilds.h"
#include "ui/IconLabel.h"

namespace game {

void VGuildItem::construct()
{
    VItem::construct();
    _rank = &add<VRanking>();
    _rank->setPosition(padding, half(h() - _rank->height()));
    _flag = &add<VFlag>();
    _flag->setY(half(h() - _flag->h()));
    _name = addText(HorizontalAlign::Left);
    _teams = addText(HorizontalAlign::Right);
    _points = addIconLabel("icon_fans");
    _teams->setWidth(columnWidth);
    _points->setW(columnWidth);
    setHandCursor(true);
}

void VGuildItem::show(const Ref<Guild>& guild)
{
    _guild = guild;
    VItem::setData(guild);
    _rank->setVisible(bool(_guild));
    _flag->setVisible(bool(_guild));
    const auto* const page = holder<VGuilds>();
    const auto rankingType = page ? page->rankingType() : "";
    // The icon stands for fans, so it goes away in the title row and when another figure ranks the
    // guilds.
    toggleIcon(*_points, _guild && rankingType.empty());
    if (_guild)
        showFigures(rankingType);
    else
        showTitles(rankingType);
}

void VGuildItem::showTitles(const std::string& rankingType)
{
    const auto& lang = G::lang();
    _name->setText(lang.t("guild.carac.name"));
    _teams->setText(lang.t("guild.carac.teams"));
    _points->setText(lang.t(rankingType.empty() ? "team.carac.fans" : "guild.carac." + rankingType));
}

void VGuildItem::showFigures(const std::string& rankingType)
{
    const auto& lang = G::lang();
    // The place comes from the row's position in the list, not from the guild.
    _rank->setRank(list()->indexOfRow(*this));
    _flag->setCountry(_guild->country);
    _name->setText(_guild->name);
    _name->setColor(_guild->color());
    _teams->setText(lang.number(_guild->nbTeams));
    _points->setText(lang.number(rankingType.empty() ? _guild->spectators : _guild->get(rankingType).toNumber()));
}

void VGuildItem::setW(double w)
{
    VItem::setW(w);
    _flag->setX(_rank->x() + _rank->width() + spacing);
    // Without a flag, its spacing goes too: from x 50, a flag 30 wide and a spacing of 10 put the
    // name at 90, otherwise at 50.
    _name->setX(_flag->x() + (_flag->w() ? _flag->w() + spacing : 0));
    _name->setWidth(columnX(0) - spacing - _name->x());
    _teams->setX(columnX(0));
    _points->setX(columnX(1));
}

}
