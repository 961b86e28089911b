// Every standard dialog of the framework, in a look made of the game's pictures:
//   show NAME                                opens one, by its name in the table below
#include "LocalHub.h"
#include "Walk.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameDisplay.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameTheme.h"
#include "framework/Roots.h"
#include "framework/view/VMiniGameCurrency.h"
#include "framework/view/VMiniGameDialogConfirm.h"
#include "framework/view/VMiniGameDialogPopup.h"
#include "framework/view/VMiniGameDialogPrompt.h"
#include "framework/view/VMiniGameDialogSelect.h"
#include "framework/view/VMiniGamePaymentDialog.h"
#include "gallery/Looks.h"
#include "runtime/Amf.h"
#include "runtime/Box.h"
#include "runtime/display/Window.h"

using namespace framework;

namespace {

class Look : public MiniGameTheme {
public:
    using MiniGameTheme::MiniGameTheme;

protected:
    void construct() override
    {
        MiniGameTheme::construct();
        textSettingsDefault = gallery::letters("font_black");
        textSettingsDefault.height = 24;
        const auto white = gallery::letters();
        iconLabelSettings.textSettings = textSettingsDefault;
        iconLabelSettings.textSettings.setAutoSizeH(true);
        dialogSettings.setPadding(20);
        dialogSettings.setMargin(30);
        dialogSettings.titleSettings = dialogSettings.textSettings = white;
        dialogSettings.titleSettings->height = 24;
        paymentItemTextSettings = paymentBonusTextSettings = textSettingsDefault;
        paymentItemTextSettings.horizontalAlign = paymentBonusTextSettings.horizontalAlign = HorizontalAlign::Left;
        paymentItemTextSettings.width = paymentBonusTextSettings.width = 240;
        paymentPriceTextSettings = textSettingsDefault;
        paymentPriceTextSettings.horizontalAlign = HorizontalAlign::Right;
        paymentPriceTextSettings.width = 120;
    }
    void init() override
    {
        MiniGameTheme::init();
        buttonSettings = buttonSettingsCancel = buttonSettingsToggle = gallery::buttons();
        buttonSettingsMain = gallery::buttons("btn_green");
        selectSettings.buttonSettings = listItemButtonSettings = paymentItemButtonSettings = buttonSettings;
        selectSettings.optionTextSettings = textSettingsDefault;
        dialogSettings.texture = gallery::stretched("dialog_background", { 40, 40, 56, 300 });
        textInputSettings.textSettings.size = 20;
        textInputSettings.height = 40;
        paymentItemTextures = { gallery::picture("icon_premium") };
    }
    Ref<DisplayObject> createTextInputBackground() override
    {
        return make<Image>(gallery::stretched("inset_background", { 8, 8, 16, 22 }));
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

class Game : public MiniGame {
public:
    using MiniGame::MiniGame;
    Ref<MiniGameTheme> createTheme(const std::string& language) override { return make<Look>(*this, language); }
};

class Shown {
public:
    explicit Shown(Window& window)
    {
        Roots::current().boot = [] { return Ref<MiniGame>(); };
        const auto hub = localHub("http://127.0.0.1:1");
        hub->device = make<DeviceAPIPlayStore>(make<System>(&window), "a.game");
        game = make<Game>(1, hub);
        game->lang.change("en", readAmf(Folder::ofProgram().file("assets/lang/en.amf").read()));
        game->member->me = make<Member>();
        game->member->me->setPremium(340);
        game->display->sizes = { { 960, 640 }, { 1136, 640 }, { 1280, 800 }, { 1024, 768 } };
        game->display->init();
        game->display->setup();
        game->theme().initialize();
        auto& root = *game->display->root();
        auto& behind = root.layerViews.add<Image>(gallery::backdrop());
        root.layerDialogs.addOverlay(game->theme().createDialogOverlay());
        const auto fit = [&](double width, double height) {
            behind.scaleOutBounds(unsigned(width), unsigned(height));
            root.layerDialogs.resize(width, height);
        };
        game->display->signalResized.listen(root.life(), fit);
        fit(game->display->width(), game->display->height());
    }
    void show(const std::string& name)
    {
        auto& layer = game->display->root()->layerDialogs;
        layer.removeAll();
        const auto dialog = DIALOGS.at(name)(game->theme());
        dialog->isModal = true;
        dialog->beforeShow();
        layer.addView(dialog, false);
    }

    Ref<MiniGame> game;

private:
    using Make = Ref<VMiniGameDialog> (*)(MiniGameTheme&);
    static const std::map<std::string, Make> DIALOGS;
};

constexpr auto TEXT = "The stadium is full! All 48,000 seats are sold for the match against the Harbor Hawks.";

const std::map<std::string, Shown::Make> Shown::DIALOGS {
    { "message",
        [](MiniGameTheme& theme) -> Ref<VMiniGameDialog> {
            const auto dialog = theme.createDialogMessage();
            dialog->title->setText("Error (ID: 1204)");
            dialog->message->setText(TEXT);
            dialog->classNames.push_back("small");
            theme.dialogAutoSize(*dialog);
            return dialog;
        } },
    { "alert",
        [](MiniGameTheme& theme) -> Ref<VMiniGameDialog> {
            const auto dialog = theme.createDialogAlert();
            dialog->message->setText(TEXT);
            return dialog;
        } },
    { "confirm",
        [](MiniGameTheme& theme) -> Ref<VMiniGameDialog> {
            const auto dialog = theme.createDialogConfirm(theme.createIconLabel(nullptr, "25"));
            dialog->showTitle("Heal him now?");
            dialog->message->setText("Marcus Webb can play again at once.");
            return dialog;
        } },
    { "prompt",
        [](MiniGameTheme& theme) -> Ref<VMiniGameDialog> {
            const auto dialog = theme.createDialogPrompt();
            dialog->showTitle("Name of the plan");
            dialog->input->setText("Fast wings");
            return dialog;
        } },
    { "select",
        [](MiniGameTheme& theme) -> Ref<VMiniGameDialog> {
            const auto select = theme.createSelect();
            const InfiniteContainer::Items values { boxed("English"), boxed("Français"), boxed("Deutsch") };
            select->setValues(values);
            const auto dialog = theme.createDialog<VMiniGameDialogSelect>();
            dialog->title->setText("Language");
            dialog->addList(make<InfiniteList>(
                [&theme, select] { return theme.createSelectOption(*select, select->settings.buttonSettings); },
                theme.buttonSettings.h, select->settings.optionGap));
            theme.dialogAutoSize(*dialog);
            dialog->list->setItems(values);
            dialog->list->setSelectedIndex(1);
            return dialog;
        } },
    { "popup",
        [](MiniGameTheme& theme) -> Ref<VMiniGameDialog> {
            const auto dialog = theme.createDialogPopup();
            dialog->title->setText("News");
            dialog->message->setText(TEXT);
            dialog->addButton(theme.createButtonMain("Read more"));
            dialog->resize(400, 300);
            return dialog;
        } },
    { "store",
        [](MiniGameTheme& theme) -> Ref<VMiniGameDialog> {
            const auto dialog = theme.createPaymentDialog();
            std::vector<Ref<PaymentItem>> items;
            for (const unsigned quantity : { 50, 120, 300, 800, 2000 }) {
                const auto item = items.emplace_back(make<PaymentItem>());
                item->quantity = quantity;
                item->bonus = quantity > 100 ? quantity / 10 : 0;
                item->price = "$" + std::to_string(quantity / 25) + ".99";
            }
            dialog->setup({ .items = items, .offerwallFn = [] { } });
            return dialog;
        } },
};

}

static std::unique_ptr<Walk> create()
{
    const auto shown = std::make_shared<std::weak_ptr<Shown>>();
    auto walk = std::make_unique<Walk>([shown](Window& window) {
        const auto program = std::make_shared<Shown>(window);
        *shown = program;
        return Walk::Started { .program = program,
            .root = [made = program.get()] { return made->game->display->root(); } };
    });
    walk->add("show", [shown](const Walk::Words& words) { shown->lock()->show(words.at(0)); });
    return walk;
}

int main(int argc, char** argv) { return Walk::main(argc, argv, create); }
