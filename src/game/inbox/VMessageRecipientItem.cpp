/*
 * Shows an entry of the recipient list as a team row: a single club by its team, a group by its
 * name and number of clubs.
 */
#include "game/inbox/VMessageRecipientItem.h"

namespace game {

void VMessageRecipientItem::show(const Ref<Recipients>& recipients)
{
    // Kept so that update() can show the same entry again.
    _recipients = recipients;
    const auto& group = recipients->name;
    // An entry without a name must hold a team, as front() needs one.
    setTeam(group.empty() ? recipients->teams.front() : nullptr);
    background()->setVisible(false);
    if (group.empty())
        return;
    setTitle(_name->label(), false);
    _name->label().setText(group + " (" + std::to_string(recipients->teams.size()) + ")");
    _name->label().setColor(0xFFFFFF);
}

}
