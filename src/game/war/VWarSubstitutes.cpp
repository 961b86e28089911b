/*
 * Offers guild members in a table, or a text in its place if there are none. setup() hands the
 * callback straight to the table, so init() must have run before.
 */
#include "game/war/VWarSubstitutes.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"

namespace game {

namespace {

    class VWarSubstituteItem : public VGuildTeamItem {
    public:
        // Fills the figure column of the inherited guild row with the quality.
        VWarSubstituteItem() { _figureColumn = quality(120); }
    };

}

void VWarSubstitutes::init()
{
    VDialog::init();
    title->setText(G::lang().t("war.action.swap.title"));
    _list = put(G::theme().createTableOf<VWarSubstituteItem>());
    _none = put(G::theme().createTextWhite());
    _none->setText(G::lang().t("war.action.swap.none"));
}

void VWarSubstitutes::setup(const Data& data)
{
    data.guild.applyTo(_guild);
    data.selectFn.applyTo(_list->select);
    const auto teams = data.teams.value();
    _list->show(teams);
    _list->setVisible(!teams.empty());
    _none->setVisible(teams.empty());
}

void VWarSubstitutes::layOut(Room inner)
{
    fill(*_list, inner);
    fill(*_none, inner);
}

}
