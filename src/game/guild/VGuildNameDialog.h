#pragma once

#include "game/guild/Guild.h"
#include "game/view/VNameDialog.h"

namespace game {

// Asks for the name of a guild. A new one has its price on the button.
class VGuildNameDialog : public VNameDialog {
public:
    struct Data {
        Given<Ref<Guild>> guild {}; // null for a new one
        Given<std::string> name {}; // to begin with
        Given<double> price {};
        Given<Fn<void(const std::string& name)>> submitFn {};
    };

    VGuildNameDialog()
        : VNameDialog("guild.carac.name", "guildName")
    {
    }
    void init() override;
    void setup(const Data& data);
};

}
