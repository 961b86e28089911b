/*
 * Declares the main object of the edition, which extends CMain only by overriding the methods that
 * create its parts, so that the game works with the edition's subclasses.
 */
#pragma once

#include "edition/Forward.h"
#include "game/CMain.h"

namespace edition {

class USCMain : public CMain {
public:
    explicit USCMain(Ref<ExternalAPI> hub);

    Ref<MiniGameTheme> createTheme(const std::string& language) override;
    Ref<MiniGameUI> createUI() override;

protected:
    Ref<CAssets> createCAssets() override;
    Ref<CServer> createCServer() override;
    Ref<CField> createField() override;
    Ref<CMessage> createMessage() override;
    Ref<CStatistics> createStatistics() override;
    Ref<CStrategy> createStrategy() override;
    Ref<CTeam> createTeam() override;
};

}
