#pragma once

#include "core/Promise.h"
#include "core/windows/Plate.h"
#include "core/windows/ScrolledText.h"
#include "core/windows/UIContainer.h"
#include "runtime/System.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"
#include "services/Forward.h"

namespace services {

// A web page over the game, with a header and a close button. Where the system draws none inside a window, it shows the
// text of a plain page, and of any other a link that opens it in the user's browser. It serves one page.
class WebView : public UIContainer {
public:
    // The language is that of a plain page, if it has it.
    explicit WebView(System& system, std::string language = "en");

    // The size of the page area in pixels; without one it follows the window.
    void open(const std::string& url, Point viewport, Scope& opener);
    void close();
    Signal<> signalClosed;

    double headerSize() const { return scaled(60); }
    double padding() const { return scaled(10); }
    // On the stage: the whole window, and the page in it.
    Rectangle box() const;
    Rectangle page() const;
    const std::string& title() const { return _title->text(); }
    void reposition() override;

protected:
    void construct() override;
    void onDispose() override;
    void goBack() override { close(); }

private:
    double scaled(double size) const;
    TextFormat style(Color color, HorizontalAlign align) const;
    TextFormat plain() const;
    Ref<Texture> drawCross() const;
    Point viewport() const;
    Point largest() const;
    void fitText();
    Promise<> read();

    System& _system; // shows it on its stage
    const std::string _language;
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
    ScrolledText* _text;
};

}
