#pragma once

#include "core/Deferred.h"
#include "core/windows/Plate.h"
#include "core/windows/ScrolledText.h"
#include "core/windows/UIContainer.h"
#include "runtime/System.h"
#include "runtime/display/Quad.h"
#include "runtime/display/TextBox.h"
#include "services/Forward.h"

namespace services {

// A web page above the game, with a header and a close button. If the system can't show pages inside a window, a plain
// page shows as text, and any other as a link to the manager's browser. Each view opens one page.
class WebView : public UIContainer {
public:
    // The language selects the section of a plain page.
    explicit WebView(System& system, std::string language = "en");

    // The viewport is the size of the page in pixels; when it is zero, the page adapts to the window. The view is
    // disposed at the end of `opener`.
    void open(const std::string& url, Point viewport, Scope& opener);
    // Shows a plain page from the program's own files.
    void open(const File& page, Scope& opener);
    void close();
    Promise<> closed() const { return _closed.promise(); } // completed by close(), but not when the opener ends

    double headerSize() const { return scaled(60); }
    double padding() const { return scaled(10); }
    // The areas of the whole view and of the page inside it, in stage coordinates.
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
    Promise<> loadText();
    void showText(const std::string& page);

    System& _system; // shows this view on its stage
    const std::string _language;
    const Ref<NativePage> _native; // null when the system can't show pages inside a window
    const double _scale;
    const Deferred<> _closed;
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
