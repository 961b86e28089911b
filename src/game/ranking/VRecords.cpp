/*
 * Puts a VRecordList into a dialog and names the club in the title if one is given.
 */
#include "game/ranking/VRecords.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/team/Team.h"

namespace game {

void VRecords::init()
{
    VDialog::init();
    _list = add<VRecordList>();
}

void VRecords::setup(const Data& data)
{
    const auto team = data.team.value();
    const auto& lang = G::lang();
    title->setText(team ? lang.t("records.title2", { { "name", team->name() } }) : lang.t("records.title"));
    _list->setRecords(data.records.value());
}

void VRecords::resize(double width, double height)
{
    VDialog::resize(width, height);
    // The first pass lays out the list at this width, which settles its height. If 500 are
    // available and 380 needed, the second pass takes off 120.
    VDialog::resize(width, height - std::max(0.0, innerH() - _list->content().h()));
}

void VRecords::cleanup()
{
    VDialog::cleanup();
    // Empties the list and restores the general title.
    setup({});
}

void VRecords::layOut(Room inner) { fill(*_list, inner); }

}
