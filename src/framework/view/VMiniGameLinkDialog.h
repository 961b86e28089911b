#pragma once

#include "framework/view/VMiniGameDialogMessage.h"

namespace framework {

// Asks which game to keep when the account of another service already has one.
class VMiniGameLinkDialog : public VMiniGameDialogMessage {
public:
    struct Data {
        std::string service; // last part of the key of its name in the texts
        // The buttons call these, which must close the dialog.
        Fn<void()> loadFn; // keep the remote game, which the account already has
        Fn<void()> overwriteFn; // keep the local game on this device
        // Descriptions of the two games, which the buttons show.
        std::string remote;
        std::string local;
    };

    Ref<Button> load;
    Ref<Button> overwrite;
    Ref<Button> cancel; // null unless it was added

    // The theme must call these two once, before setup().
    void addLoad(Ref<Button> button);
    void addOverwrite(Ref<Button> button);
    // Adds a third answer, which closes the dialog and links nothing.
    void addCancel(Ref<Button> button);

    void setup(Data data);

protected:
    void layOut(Room inner) override;
    void construct() override;

private:
    Data _data;
};

}
