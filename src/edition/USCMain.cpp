#include "edition/USCMain.h"

namespace edition {

USCMain::USCMain(Ref<ExternalAPI> hub)
    : CMain(std::move(hub))
{
    options.languages = { "en", "fr" };
}

}
