#pragma once

#include "core/windows/Plate.h"
#include "core/windows/UIContainer.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"

namespace core {

// Covers the whole stage, with a title and a button that closes it.
class FullScreenView : public UIContainer {
public:
    explicit FullScreenView(const std::string& title);

    void reposition() override;

protected:
    void construct() override;
    void goBack() override { dispose(); }
    // Adds a button to the header, on the left of the present ones.
    Plate& addButton(Color color);
    double headerHeight() const;

private:
    Quad* _overlay;
    Quad* _header;
    TextBox* _title;
    std::vector<Plate*> _buttons;
};

}
