#include "edition/USCUI.h"

#include "edition/VUSMatchViewer.h"

namespace edition {

void USCUI::init()
{
    overrideView<VMatchViewer, VUSMatchViewer>();
    CUI::init();
}

}
