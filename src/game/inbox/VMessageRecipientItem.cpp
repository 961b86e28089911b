#include "game/inbox/VMessageRecipientItem.h"

#include "game/team/Team.h"

namespace game {

void VMessageRecipientItem::setData(Ref<Object> item)
{
    VTeamItem::setData(item);
    background()->setVisible(false);
    if (const auto* const group = dynamic_cast<const Group*>(item.get())) {
        _name->label().setText(group->name + " (" + std::to_string(group->teams.size()) + ")");
        _name->label().setColor(0xFFFFFF);
    }
}

}
