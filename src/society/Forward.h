/*
 * Declares the society classes by name, so that headers can refer to them without including their
 * definitions, and makes the names of the framework usable here without a prefix.
 */
#pragma once

#include "framework/Forward.h"

namespace society {

using namespace framework;

class MiniGameChat;
class MiniGameChatItem;
class MiniGameChats;
class MiniGameGuild;
class MiniGameGuildMember;
class MiniGameGuilds;
class MiniGameInbox;
class MiniGameInboxMessage;
class MiniGameInboxRecipient;
class MiniGameMessages;
class SocietyGame;
class SocietyMember;
class SocietyTheme;
class VMiniGameChat;
class VMiniGameChatItem;
class VMiniGameGuildEdit;
class VMiniGameGuildMemberEdit;
class VMiniGameGuildRequest;
class VMiniGameGuildRequestList;
class VMiniGameInbox;
class VMiniGameInboxItem;
class VMiniGameInboxMessage;
class VMiniGameInboxWrite;

}
