#pragma once

#include "game/guild/Guild.h"
#include "game/view/VNameDialog.h"

namespace game {

// Asks for the name of a guild. For a new guild, the button shows the price.
class VGuildNameDialog : public VNameDialog {
public:
    // Only `submitFn` keeps its value when it is absent. The other fields are empty then, and the price is 0.
    struct Data {
        IfGiven<Ref<Guild>> guild {}; // the guild to rename; null for a new one
        IfGiven<std::string> name {}; // initial text, also for a guild to rename
        IfGiven<double> price {}; // in money, not premium currency
        IfGiven<Fn<void(const std::string& name)>> submitFn {}; // has to close the dialog
    };

    // Passes the keys of the prompt's text and of the name's greatest length.
    VGuildNameDialog()
        : VNameDialog("guild.carac.name", "guildName")
    {
    }
    void init() override;
    void setup(const Data& data);
};

}
