#include "game/ranking/VRecords.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/team/Team.h"
#include "runtime/Text.h"

namespace game {

void VRecords::init()
{
    VDialog::init();
    _list = add<VRecordList>();
}

void VRecords::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.records.applyTo(_records);
    const auto& lang = G::lang();
    title->setText(_team ? lang.t("records.title2", { { "name", _team->name() } }) : lang.t("records.title"));
    _list->setRecords(_records);
}

void VRecords::shrink() { resize(w(), h() - std::max(0.0, innerH() - _list->content().h())); }

void VRecords::cleanup()
{
    VDialog::cleanup();
    setup({ .team = nullptr, .records = nullptr });
}

void VRecords::layOut(Room inner) { fill(*_list, inner); }

}
