#pragma once

#include "framework/view/VMiniGameDialogMessage.h"

namespace framework {

// News that the server or the configuration announces.
class VMiniGameDialogPopup : public VMiniGameDialogMessage { };

}
