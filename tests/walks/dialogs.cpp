// Walks through the framework without the club manager, but with guilds, chats and letters. Its look is made of the
// game's pictures, and it has a server of its own. One more command:
//   show NAME       one of the dialogs in the table below
#include "LocalHub.h"
#include "ServerCommand.h"
#include "core/TimeUtils.h"
#include "framework/MiniGameAir.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGamePayments.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameUI.h"
#include "framework/Roots.h"
#include "framework/TutorialOptions.h"
#include "framework/view/VMiniGameCurrency.h"
#include "gallery/Looks.h"
#include "pictures/Pictures.h"
#include "runtime/Box.h"
#include "runtime/display/Window.h"
#include "services/push/Banners.h"
#include "services/push/PushAPIAndroid.h"
#include "society/SocietyGame.h"
#include "society/SocietyMember.h"
#include "society/SocietyTheme.h"
#include "society/chat/VMiniGameChat.h"
#include "society/chat/VMiniGameChatItem.h"
#include "society/guild/MiniGameGuilds.h"
#include "society/guild/VMiniGameGuildRequestList.h"
#include "society/inbox/MiniGameMessages.h"
#include "society/inbox/VMiniGameInbox.h"
#include "ui/Select.h"

using namespace society;

namespace {

// Dresses the framework in the game's pictures. construct() and init() call the base class first
// and then overwrite single settings, so a setting that isn't named here keeps the base class's
// value.
class Look : public SocietyTheme {
public:
    using SocietyTheme::SocietyTheme;

protected:
    void construct() override
    {
        SocietyTheme::construct();
        splashScreenBackgroundBitmapData = Bitmap::decode(pictures::splash());
        // 1280.0 makes this a floating-point division with the result 0.625; with whole numbers it
        // would be 0.
        splashScreenBackgroundReferenceScale = 1280.0 / 2048;
        splashScreenBrandBitmapData = Bitmap::decode(pictures::brand());
        splashScreenTextFormat.size = 24;
        splashScreenTextFormat.color = 0xffffff;
        loadingBitmapData = Bitmap::decode(pictures::loading());
        loadingBarBitmapData = Bitmap::decode(pictures::loadingBar());
        loadingBackgroundBitmapData = Bitmap::decode(pictures::loadingBackground());

        const auto white = gallery::letters();
        iconLabelSettings.textSettings = textSettingsDefault;
        iconLabelSettings.textSettings.setAutoSizeH(true);
        dialogSettings.setPadding(20);
        dialogSettings.setMargin(30);
        // Both get the white letters, but only the title gets the height of 24. titleSettings
        // needs its value from here before the next line reaches through its arrow.
        dialogSettings.titleSettings = dialogSettings.textSettings = white;
        dialogSettings.titleSettings->height = 24;
        // These texts take over the font alone; whatever else they hold stays as the base class
        // left it.
        for (auto* onDark : { &inboxItemFromSettings, &inboxItemTitleSettings, &inboxMessageMembersSettings,
                 &inboxMessageTitleSettings, &inboxMessageDetailsSettings, &inboxMessageTextSettings })
            onDark->font = white.font;
        // Copies, so that the left-aligned width of 240 for names and bonuses and the
        // right-aligned 120 for prices leave textSettingsDefault as it is.
        paymentItemTextSettings = paymentBonusTextSettings = textSettingsDefault;
        paymentItemTextSettings.horizontalAlign = paymentBonusTextSettings.horizontalAlign = HorizontalAlign::Left;
        paymentItemTextSettings.width = paymentBonusTextSettings.width = 240;
        paymentPriceTextSettings = textSettingsDefault;
        paymentPriceTextSettings.horizontalAlign = HorizontalAlign::Right;
        paymentPriceTextSettings.width = 120;
    }
    TextSettings createTextDefaultSettings() const override
    {
        auto black = gallery::letters("font_black");
        black.height = 24;
        return black;
    }
    void init() override
    {
        SocietyTheme::init();
        buttonSettings = buttonSettingsCancel = buttonSettingsToggle = gallery::buttons();
        buttonSettingsMain = gallery::buttons("btn_green");
        // Must come after buttonSettings has got its pictures, because the buttons of lists and
        // payments take them over from there.
        selectSettings->buttonSettings = listItemButtonSettings = paymentItemButtonSettings = buttonSettings;
        selectSettings->optionTextSettings = textSettingsDefault;
        buttonSettingsCheck->background
            = make<ButtonBackgroundImage>(gallery::picture("check_unchecked"), gallery::picture("check_checked"));
        dialogSettings.texture = gallery::stretched("dialog_background", { 40, 40, 56, 300 });
        textInputSettings.textSettings.size = textAreaSettings.textSettings.size = 20;
        textInputSettings.height = 40;
        paymentItemTextures = { gallery::picture("icon_premium") };
    }
    // An empty group draws nothing, so tutorial steps show no finger, while the caller still gets
    // an object it can place.
    Ref<DisplayObject> createTutorialFinger() override { return make<Group>(); }
    Ref<DisplayObject> createTextInputBackground() override
    {
        return make<Image>(gallery::stretched("inset_background", { 8, 8, 16, 22 }));
    }
    Ref<VMiniGameChatItem> createChatEvent() override
    {
        const auto row = make<VMiniGameChatItem>(game);
        row->addText(createText(dialogSettings.textSettings));
        return row;
    }
    Ref<VMiniGameCurrency> createCurrencyPremium() override
    {
        const auto counter = make<VMiniGamePremium>(gallery::buttons(), "0", gallery::picture("icon_small_premium"));
        counter->resize(120, 40);
        return counter;
    }
    Ref<Button> createDialogButtonClose() override
    {
        return make<Button>(ButtonSettings { .background = gallery::states("button_round_red_cross") });
    }
};

// A game whose start page has one button, which asks the server for something.
class Game : public SocietyGame {
public:
    explicit Game(Ref<ExternalAPI> hub)
        : SocietyGame(1, std::move(hub))
    {
        // The options are in place before construct() runs, since a virtual call from a base
        // class's constructor wouldn't reach this class.
        options.languages = { "en", "fr" };
        options.networkRequired = true;
    }
    // Becomes true at the end of ready(). The walk asks for it through Started::ready, and each
    // boot makes a new game that starts with false.
    bool isReady = false;

protected:
    void construct() override
    {
        SocietyGame::construct();
        display->sizes = { { 960, 640 }, { 1136, 640 }, { 1280, 800 }, { 1024, 768 } };
    }
    Ref<MiniGameTheme> createTheme(const std::string& language) override { return make<Look>(*this, language); }
    void ready() override
    {
        auto& page = display->root()->layerViews;
        // Added first, so that it lies behind the button.
        auto& behind = page.add<Image>(gallery::backdrop());
        auto& play = page.add<Button>(gallery::buttons("btn_green"), "Play");
        play.setName("play");
        play.setW(240);
        play.click = [this] { return server->get("/polling", { { "id", 0 } }).silent(); };
        // Centres the button: with a display 960 wide and a button of 240, x becomes (960 - 240) /
        // 2 = 360. Both widgets are held by reference, so they must stay on the page while the
        // listener lives.
        const auto layOut = [this, &behind, &play] {
            behind.scaleOutBounds(display->width(), display->height());
            play.setX((display->width() - play.w()) / 2);
            play.setY((display->height() - play.h()) / 2);
        };
        display->signalResized.listen(life(), layOut);
        // The signal only tells of later changes, so the first layout is done by hand. isReady
        // follows once everything has its place.
        layOut();
        isReady = true;
    }
};

// Looks the game up at each call, so it finds the new one after another boot. It must not be
// called while none runs. The cast is unchecked and holds because Running boots nothing but a
// Game.
Game& game() { return static_cast<Game&>(*Roots::current().running()); }

struct Running {
    Running(Window& window, std::string address)
    {
        // Set before start(), which boots with it. The function outlives this constructor, so it
        // owns its copy of the address, while the window is only referred to and must live longer.
        Roots::current().boot = [&window, address = std::move(address)] {
            const auto hub = localHub(address, &window);
            hub->push = make<PushAPIAndroid>(make<Banners>(hub->device, [] { return Banners::Question(); }));
            const auto made = make<Game>(hub);
            MiniGameAir::init(*made, address + "/assets/").silent();
            return made;
        };
        Roots::current().start();
    }
    ~Running()
    {
        Roots::current().shutdown();
        // Lets the loop run on for a second, so that what the shutdown has left waiting there can
        // still finish.
        Loop::current().advance(1s);
    }
};

constexpr auto TEXT = "The stadium is full! All 48,000 seats are sold for the match against the Harbor Hawks.";

// openChat() reads eight names by index and letter() the one at its number, so the table must not
// get shorter than eight.
constexpr const char* NAMES[] { "Ann Lee", "Bob Ray", "Carla de la Vega", "Dmitri Ivanov", "Eve", "Frank Underhill",
    "Gina Torres", "Hugo Weber" };

void open(const Ref<VMiniGameDialog>& dialog) { game().ui->showDialog(dialog, true); }

// The number chooses the kind of letter: 0 and 2 are new, 1 and 3 are not, and 2 has no sender and
// a title of its own. It is also an index into NAMES.
Ref<MiniGameInboxMessage> letter(int number)
{
    const auto made = make<MiniGameInboxMessage>();
    made->from = number == 2 ? nullptr : make<MiniGameInboxRecipient>("1", NAMES[number]);
    made->to = { make<MiniGameInboxRecipient>("2", "Gina Torres"), make<MiniGameInboxRecipient>("3", "Hugo Weber") };
    made->date = TimeUtils::now();
    made->isNew = number % 2 == 0;
    made->setTitle(number == 2 ? "The server will rest tonight" : "Practice on Sunday");
    made->setText("Hello everybody,\n\nwe meet at nine in front of the stadium. Bring your own water.\n\nSee you!");
    return made;
}

void openInbox(bool reads)
{
    game().me()->inbox->messages = { letter(0), letter(1), letter(2), letter(3) };
    const auto view = game().theme().createInbox();
    view->setup({ .member = game().me() });
    open(game().theme().createViewDialog("inbox", game().lang.t("lib.inbox.title"), view));
    // Opens a fresh letter(0), which reads like the first of the list but is not the same object.
    if (reads)
        view->showMessage(letter(0));
}

Ref<MiniGameGuild> guild()
{
    const auto made = make<MiniGameGuild>();
    made->name = "Night Owls";
    made->description = "We play late.";
    // Everybody in the table asks to join, with the name as the id, so the names must differ. The
    // dialog "guild-member" takes requests[1], which is Bob Ray.
    for (const auto* name : NAMES) {
        const auto member = make<MiniGameGuildMember>();
        member->memberId = name;
        member->pseudo = name;
        member->points = 1200;
        made->requests.push_back(member);
    }
    return made;
}

void openCandidates()
{
    const auto list = game().theme().createGuildRequestList();
    list->setup({ .requests = guild()->requests });
    open(game().theme().createViewDialog("guilds.requests", game().lang.t("lib.guilds.request.list"), list, true));
}

void openChat()
{
    const auto room = make<MiniGameChat>();
    for (std::size_t at = 0; at < 8; ++at) {
        // Items 2 and 5 of the eight are guild events, the others messages. Both branches are
        // turned into a Ref of the base class, because the operator needs one common type.
        const auto item = at % 3 == 2 ? Ref<MiniGameChatItem>(make<MiniGameChatEventGuild>())
                                      : Ref<MiniGameChatItem>(make<MiniGameChatMessage>());
        item->pseudo = NAMES[at];
        item->setT(-60000);
        item->setType(at % 3 == 2 ? "guild.join" : "");
        item->m = at % 2 ? "Anybody up for a match?"
                         : "I have read that the new stadium of the Hawks holds more than "
                           "sixty thousand people. I must see that!";
        room->items.push_back(item);
    }
    const auto view = game().theme().createChat();
    // Here the dialog opens before the view gets its data, unlike in openInbox() and
    // openCandidates(), where setup() comes first.
    open(game().theme().createViewDialog("chat", "Chat", view));
    view->setup({ .chat = room });
}

using Show = void (*)(MiniGameUI& ui);
// The lambdas capture nothing, as they must to become plain function pointers, and so fetch the
// game through game() when they run.
const std::map<std::string, Show> SHOWS {
    { "error", [](auto& ui) { ui.showError(Failure("club.full")); } },
    { "alert", [](auto& ui) { ui.showAlert(TEXT); } },
    { "confirm",
        [](auto& ui) {
            const auto price = game().theme().createIconLabel(nullptr, "25");
            ui.showConfirm("Marcus Webb can play again at once.", { .price = price, .title = "Heal him now?" });
        } },
    { "prompt", [](auto& ui) { ui.showPrompt("Name of the plan", "Fast wings"); } },
    { "select",
        [](auto& ui) {
            const auto select = game().theme().createSelect();
            select->setValues({ "Wing attack", "Strong middle", "Long passes" });
            select->setValue("Strong middle");
            ui.showSelectDialog(select);
        } },
    { "popup",
        [](auto& ui) {
            ui.showPopup({ { "id", "full" }, { "title", "News" }, { "message", TEXT }, { "button", "Read more" } });
        } },
    { "store", [](auto&) { game().payments->showPayments(); } },
    { "loading", [](auto& ui) { ui.showLoadingModal(); } },
    { "toast", [](auto& ui) { ui.showNotification("Your team has a new sponsor."); } },
    { "step",
        [](auto& ui) {
            // This is the play button, because ready() adds it to the layer last. It is both
            // target and trigger, so pressing it ends the step, and the listener below then hides
            // the tutorial.
            auto& button = *game().display->root()->layerViews.children().back();
            const auto step = ui.showTutorial(
                { .text = "Press here to lead your team to its first match!", .target = button, .trigger = button });
            step.ended.then(ui.life(), [&ui] { ui.hideTutorial(); });
        } },
    { "letters", [](auto&) { openInbox(false); } },
    { "letter-read", [](auto&) { openInbox(true); } },
    { "letter-new", [](auto&) { game().messages->showNewMessage({ make<MiniGameInboxRecipient>("1", "Ann Lee") }); } },
    { "guild-form", [](auto&) { game().guilds->showCreate().silent(); } },
    { "guild-member", [](auto&) { game().guilds->showMemberEdit(guild()->requests[1]).silent(); } },
    { "guild-requests", [](auto&) { openCandidates(); } },
    { "chat", [](auto&) { openChat(); } },
};

}

static std::unique_ptr<Walk> create()
{
    // The server is made when the walk has its clock, and must end before that clock.
    const auto host = std::make_shared<std::unique_ptr<server::Host>>();
    // Runs when the walk starts the program, after the host has been filled in below. The shared
    // pointer around it lets this function be made before the server exists, and keeps the server
    // while the walk holds its functions.
    auto walk = std::make_unique<Walk>([host](Window& window) {
        return Walk::Started {
            .program = std::make_shared<Running>(window, (*host)->address()),
            .ready = [] { return game().isReady; },
            .root = [] { return game().display->root(); },
        };
    });
    *host = std::make_unique<server::Host>(server::Host::Settings { Folder::ofProgram() });
    walk->add("server", [host](const Walk::Words& words) { serverCommand(**host, words); });
    // Both at() calls throw std::out_of_range, for a missing name and for an unknown one, so a
    // mistyped command doesn't just show nothing.
    walk->add("show", [](const Walk::Words& words) { SHOWS.at(words.at(0))(*game().ui); });
    return walk;
}

int main(int argc, char** argv) { return Walk::main(argc, argv, create); }
