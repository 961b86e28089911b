#include "edition/USCMain.h"

#include "edition/USCAssets.h"
#include "edition/USCServer.h"

namespace edition {

USCMain::USCMain(Ref<ExternalAPI> hub)
    : CMain(std::move(hub))
{
    options.languages = { "en", "fr" };
}

Ref<CAssets> USCMain::createCAssets() { return make<USCAssets>(*this); }
Ref<CServer> USCMain::createCServer() { return make<USCServer>(*this); }

}
