#pragma once

#include "core/windows/Plate.h"
#include "runtime/System.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"
#include "services/Forward.h"

namespace services {

// A web page over the game, with a header and a close button. Where the system draws none inside a window, there is a
// link that opens it in the user's browser. It serves one page.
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
    const std::string& title() const { return _title->text(); }

protected:
    void construct() override;
    void onDispose() override;

private:
    double scaled(double size) const;
    TextFormat style(Color color, HorizontalAlign align) const;
    Ref<Texture> drawCross() const;
    Point viewport() const;
    void layOut();

    System& _system; // shows it on its stage
    const Ref<NativePage> _native;
    const double _scale;
    std::string _url;
    Point _viewport;
    Quad* _veil;
    Plate* _frame;
    Quad* _header;
    Quad* _paper;
    TextBox* _title;
    Group* _closeButton;
    TextBox* _link;
};

}
