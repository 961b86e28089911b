#include "game/war/VWarSubstitutes.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"

namespace game {

namespace {

    // What he is worth counts here, not his fans.
    class VWarSubstituteItem : public VGuildTeamItem {
    public:
        void setW(double w) override
        {
            VGuildTeamItem::setW(w);
            _quality->setX(_fans->x());
        }

    protected:
        void construct() override
        {
            VGuildTeamItem::construct();
            _fans->setVisible(false);
            _quality->setVisible(true);
        }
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
    data.teams.applyTo(_teams);
    _list->show(_teams);
    _list->setVisible(!_teams.empty());
    _none->setVisible(_teams.empty());
}

void VWarSubstitutes::layOut(Room inner)
{
    fill(*_list, inner);
    fill(*_none, inner);
}

}
