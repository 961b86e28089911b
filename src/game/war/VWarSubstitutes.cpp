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
    _list = G::theme().createInfiniteList<VWarSubstituteItem>();
    _list->signalClick.listen(life(), [this] {
        if (const auto item = _list->selectedItem())
            _selectFn(static_cast<GuildTeam*>(item.get()));
    });
    addChild(_list);
}

void VWarSubstitutes::setup(const Data& data)
{
    data.guild.applyTo(_guild);
    data.selectFn.applyTo(_selectFn);
    data.teams.applyTo(_teams);
    _list->setItems(insertHeader({ _teams.begin(), _teams.end() }));
}

void VWarSubstitutes::resize(double width, double height)
{
    VDialog::resize(width, height);
    _list->setX(innerL());
    _list->setY(innerT());
    _list->resize(innerW(), innerH());
}

}
