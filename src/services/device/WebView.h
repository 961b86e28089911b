#pragma once

#include "runtime/System.h"
#include "runtime/display/Picture.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"
#include "services/Forward.h"

namespace services {

// A page over the game, with a header and a close button. No browser runs inside a window here, so the page area offers
// to open the address in the user's own. It serves one page.
class WebView : public Group {
public:
    explicit WebView(System& system);

    // The size of the page area in pixels; without one it follows the window.
    void open(const std::string& url, Point viewport = {});
    void close();
    Signal<> signalClosed;

    double headerSize() const { return scaled(60); }
    double padding() const { return scaled(10); }
    // On the stage: the whole window, and the page in it.
    Rectangle box() const;
    Rectangle page() const;

protected:
    void construct() override;

private:
    double scaled(double size) const;
    TextFormat style(HorizontalAlign align) const;
    Ref<Texture> drawBox() const;
    Ref<Texture> drawCross() const;
    void layOut();

    System& _system; // shows it on its stage
    double _scale;
    std::string _url;
    Point _viewport;
    Quad* _veil;
    Picture* _box;
    TextBox* _title;
    Picture* _closeButton;
    TextBox* _page;
};

}
