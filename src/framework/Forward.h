/*
 * Declares the framework's types by name, so that headers can mention them without including their
 * definitions, which keeps headers that refer to one another from including each other in a
 * circle. The using directives also make the names of services and ui visible inside framework,
 * wherever this header is included.
 */
#pragma once

#include "services/Forward.h"
#include "ui/Forward.h"

namespace framework {

using namespace services;
using namespace ui;

/* A declaration is enough for pointers, references and function signatures. Code that creates an
   object or calls its methods must include the class's own header, as MiniGame.cpp does for its
   controllers. */
class AssetsLoad;
class BackHandlerStack;
class Member;
class MiniGame;
class MiniGameAssets;
class MiniGameAuthentificator;
class MiniGameBoot;
class MiniGameDisplay;
class MiniGameErrors;
class MiniGameFacebook;
class MiniGameMember;
class MiniGamePayments;
class MiniGamePolling;
class MiniGamePush;
class MiniGameRanking;
class MiniGameServer;
class MiniGameSound;
class MiniGameTheme;
class MiniGameTutorial;
class MiniGameUI;
class Pack;
class SoundGroup;
class VMiniGameCurrency;
class VMiniGameDialog;
class VMiniGameDialogAlert;
class VMiniGameDialogConfirm;
class VMiniGameDialogMessage;
class VMiniGameDialogPopup;
class VMiniGameDialogPrompt;
class VMiniGameDisplayRoot;
class VMiniGameFacebookFriendItemRenderer;
class VMiniGameFacebookFriendsDialog;
class VMiniGameFacebookPicture;
class VMiniGameFacebookRankingItemRenderer;
class VMiniGameFacebookRequestItemRenderer;
class VMiniGameFacebookRequestsDialog;
class VMiniGameFacebookShareDialog;
class VMiniGameHomeScreen;
class VMiniGameLinkDialog;
class VMiniGameLoading;
class VMiniGameNetworkDisplay;
class VMiniGameNotification;
class VMiniGameOptionsDialog;
class VMiniGameOptionsGroup;
class VMiniGamePaymentDialog;
class VMiniGamePaymentItemRenderer;
class VMiniGameSplashScreen;
class VMiniGameTutorial;
struct FacebookRankingItem;
struct MiniGameDialogSettings;

}
