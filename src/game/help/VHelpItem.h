#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Image.h"

namespace game {

// An entry of the help: title, emblem, text, and a picture if there is one.
class VHelpItem : public Container {
public:
    // Shows the entry whose title has the key `field` in the language files, and whose text has "help." + `field`.
    // Odd rows have a background.
    void setData(const std::string& field, const Value& translationVars, bool odd);
    void setW(double w) override;

protected:
    void construct() override;

private:
    void showPicture(const std::string& field);
    void showEmblem(const std::string& field);

    Image* _background = nullptr;
    Image* _pictureShadow = nullptr;
    Image* _picture = nullptr;
    Image* _emblem = nullptr; // symbol of the entry's subject
    Text* _title = nullptr;
    Text* _description = nullptr;
};

}
