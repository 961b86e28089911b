/*
 * Puts the edition's classes in place of the game's. CMain obtains its parts from virtual create
 * methods, and each override here returns the subclass, built with this object as its main object.
 * Other code relies on these types: USCMessage casts the strategy to USCStrategy without a check.
 */
#include "edition/USCMain.h"

#include "edition/USCAssets.h"
#include "edition/USCField.h"
#include "edition/USCMessage.h"
#include "edition/USCServer.h"
#include "edition/USCStatistics.h"
#include "edition/USCStrategy.h"
#include "edition/USCTeam.h"
#include "edition/USCUI.h"
#include "edition/USTheme.h"
#include "ui/Image.h"
#include "ui/SelectSettings.h"

namespace edition {

// While the constructor of CMain runs, virtual calls don't reach the overrides below, so the parts
// can only be created afterwards.
USCMain::USCMain(Ref<ExternalAPI> hub)
    : CMain(std::move(hub))
{
    options.languages = { "en", "fr" };
}

Ref<MiniGameTheme> USCMain::createTheme(const std::string& language) { return make<USTheme>(*this, language); }
// Also keeps the new object in `cui`.
Ref<MiniGameUI> USCMain::createUI() { return cui = make<USCUI>(*this); }
Ref<CAssets> USCMain::createCAssets() { return make<USCAssets>(*this); }
Ref<CServer> USCMain::createCServer() { return make<USCServer>(*this); }
Ref<CField> USCMain::createField() { return make<USCField>(*this); }
Ref<CMessage> USCMain::createMessage() { return make<USCMessage>(*this); }
Ref<CStatistics> USCMain::createStatistics() { return make<USCStatistics>(*this); }
Ref<CStrategy> USCMain::createStrategy() { return make<USCStrategy>(*this); }
Ref<CTeam> USCMain::createTeam() { return make<USCTeam>(*this); }

}
