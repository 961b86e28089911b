/*
 * Sends the server calls that change or look up guilds, and runs the dialogs in front of them.
 * Replies that hold a guild become records through handleGuild(), which also ranks the members.
 * For the manager's own guild, replaceMine() puts in a new record and signals on the manager,
 * while updateMine() refills the present record and signals on the guild. The confirmation methods
 * wait for the manager's consent and then use the same calls.
 */
#include "society/guild/MiniGameGuilds.h"

#include "core/Err.h"
#include "framework/MiniGameErrors.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameUI.h"
#include "framework/view/VMiniGameDialog.h"
#include "society/SocietyGame.h"
#include "society/SocietyMember.h"
#include "society/chat/MiniGameChats.h"
#include "society/guild/VMiniGameGuildEdit.h"
#include "society/guild/VMiniGameGuildMemberEdit.h"
#include "society/guild/VMiniGameGuildRequestList.h"

namespace society {

MiniGameGuilds::MiniGameGuilds(SocietyGame& root, const ModelType& guildClass, const ModelType& guildMemberClass)
    : SocietyController(root)
    , _guildClass(guildClass)
    , _guildMemberClass(guildMemberClass)
{
}

void MiniGameGuilds::construct() { guildChat = own(make<MiniGameChats>(game)); }

const Ref<MiniGameGuild>& MiniGameGuilds::mine() const { return game.me()->guild; }

Ref<MiniGameGuild> MiniGameGuilds::handleGuild(Ref<MiniGameGuild> instance, const Value& json) const
{
    // The cast is unchecked, so the class passed to the constructor must derive from
    // MiniGameGuild.
    if (!instance)
        instance = static_cast<MiniGameGuild*>(_guildClass.create().get());
    // The callback ignores the type and the record it is offered. It builds nested records through
    // handleGuildMember() with a null instance, so they are new objects of `_guildMemberClass`,
    // also when the guild itself is refilled.
    instance->fromJSON(json, [this](const ModelType&, const Value& member, const Ref<Model>&) -> Ref<Model> {
        return handleGuildMember(nullptr, member);
    });
    // rankOf() reads the rank from the position, so the list is sorted again after each reply.
    instance->rankMembersByScore();
    return instance;
}

Ref<MiniGameGuildMember> MiniGameGuilds::handleGuildMember(Ref<Member> instance, const Value& json) const
{
    if (!instance)
        instance = static_cast<Member*>(_guildMemberClass.create().get());
    return JSONUtils::fromJSON(instance, json);
}

void MiniGameGuilds::setMine(Ref<MiniGameGuild> guild)
{
    auto& me = *game.me();
    // The guild is replaced before the signal, so listeners that call mine() already get the new
    // one, or null after leaving.
    me.guild = std::move(guild);
    me.signalChanged.dispatch();
}

Ref<MiniGameGuild> MiniGameGuilds::replaceMine(const Value& reply)
{
    // A null instance forces a new record, so data of a former guild can't remain in it.
    const auto guild = handleGuild(nullptr, reply);
    guild->complete = true;
    setMine(guild);
    return guild;
}

void MiniGameGuilds::updateMine(const Value& reply)
{
    // This is a reference to the manager's own field, so the assignment below stores the result
    // there. An existing guild is refilled in place, and whoever holds it sees the change.
    auto& guild = game.me()->guild;
    guild = handleGuild(guild, reply);
    guild->signalChanged.dispatch();
}

static Value toValue(const MiniGameGuilds::Form& form)
{
    return {
        { "name", form.name },
        { "description", form.description },
        { "country", form.country },
        { "requiresInvitation", form.requiresInvitation },
        { "requiresRequest", form.requiresRequest },
        { "requiresPoints", form.requiresPoints },
    };
}

Promise<Ref<MiniGameGuild>> MiniGameGuilds::create(Form form)
{
    co_return replaceMine(co_await game.server->put("/guilds", toValue(form)).otherwise(game.errors->getHandleError()));
}

Promise<Ref<MiniGameGuild>> MiniGameGuilds::join(std::string guildId)
{
    co_return replaceMine(co_await game.server->post("/guilds/join", { { "guildId", guildId } })
            .otherwise(game.errors->getHandleError()));
}

Promise<Value> MiniGameGuilds::request(std::string guildId)
{
    return game.server->post("/guilds/request", { { "guildId", guildId } }).otherwise(game.errors->getHandleError());
}

Promise<> MiniGameGuilds::leave()
{
    co_await game.server->post("/guilds/leave").otherwise(game.errors->getHandleError());
    // Runs after the server's reply, so mine() still returns the guild while the request is under
    // way.
    setMine(nullptr);
}

// The rights are signed here, unlike in the member's record, because RIGHTS_NONE is -1. The reply
// has to be the whole guild, as updateMine() reads it into the manager's guild.
Promise<> MiniGameGuilds::memberSetRights(std::string memberId, int rights)
{
    updateMine(co_await game.server->post("/guilds/rights", { { "memberId", memberId }, { "rights", rights } })
            .otherwise(game.errors->getHandleError()));
}

Promise<> MiniGameGuilds::memberKick(std::string memberId)
{
    return memberSetRights(std::move(memberId), Member::RIGHTS_NONE);
}

Promise<Ref<MiniGameGuild>> MiniGameGuilds::load(std::string guildId, Ref<MiniGameGuild> guild)
{
    // A given guild, such as one from a search, is refilled and then marked as complete, so views
    // that hold it need no new reference.
    const auto loaded = handleGuild(guild, co_await game.server->get("/guilds", { { "guildId", guildId } }));
    loaded->complete = true;
    co_return loaded;
}

Promise<> MiniGameGuilds::update(Form form) { updateMine(co_await game.server->post("/guilds", toValue(form))); }

Promise<Value> MiniGameGuilds::memberInvite(std::string memberId)
{
    return game.server->post("/guilds/invite", { { "memberId", memberId } });
}

Promise<Value> MiniGameGuilds::memberAccept(std::string memberId, bool accept)
{
    return game.server->post("/guilds/accept", { { "memberId", memberId }, { "accept", accept } });
}

Promise<MiniGameGuilds::Guilds> MiniGameGuilds::ranking(
    std::string country, unsigned offset, unsigned limit, Guilds results)
{
    // An empty country is sent as a null value, not as an empty text.
    auto params = Value::record({ { "country", country.empty() ? Value() : Value(country) }, { "offset", offset } });
    if (limit)
        params.set("limit", limit);
    return list("/guilds/ranking", params, std::move(results));
}

Promise<MiniGameGuilds::Guilds> MiniGameGuilds::find(
    std::string refOrName, unsigned offset, unsigned limit, Guilds results)
{
    return list("/guilds/find",
        { { "search", refOrName.empty() ? Value() : Value(refOrName) }, { "offset", offset }, { "limit", limit } },
        std::move(results));
}

// Appends one page to the results that were passed in. With 20 guilds from a first call, a second
// call with offset 20 and limit 20 returns up to 40. These guilds are not marked as complete;
// load() does that.
Promise<MiniGameGuilds::Guilds> MiniGameGuilds::list(std::string path, Value params, Guilds results)
{
    const Value reply = co_await game.server->get(path, params);
    for (const Value& json : reply["list"].items())
        results.push_back(handleGuild(nullptr, json));
    co_return results;
}

Promise<> MiniGameGuilds::showLeaveConfirm()
{
    // Declining rejects this promise, so the coroutine ends here and leave() is not called. The
    // other confirmations work the same way.
    co_await game.ui->showConfirm(game.lang.t("lib.guilds.leave.confirm"));
    co_await game.ui->withLoadingModal(leave(), 0ms);
}

Promise<> MiniGameGuilds::showJoinConfirm(std::string guildId)
{
    co_await game.ui->showConfirm(game.lang.t("lib.guilds.join.confirm"));
    co_await game.ui->withLoadingModal(join(guildId), 0ms);
}

Promise<> MiniGameGuilds::showRequestConfirm(std::string guildId)
{
    co_await game.ui->showConfirm(game.lang.t("lib.guilds.request.confirm"));
    co_await request(guildId);
    co_await game.ui->showAlert(game.lang.t("lib.guilds.request.sent"));
}

Promise<> MiniGameGuilds::showMemberKickConfirm(std::string memberId)
{
    co_await game.ui->showConfirm(game.lang.t("lib.guilds.kick.confirm"));
    co_await memberKick(memberId);
}

Promise<> MiniGameGuilds::showMemberInviteConfirm(std::string memberId)
{
    co_await game.ui->showConfirm(game.lang.t("lib.guilds.invite.confirm"));
    co_await memberInvite(memberId);
}

Promise<Ref<MiniGameGuild>> MiniGameGuilds::showGuildEdit(Ref<MiniGameGuild> guild)
{
    const auto form = game.theme().createGuildEdit();
    const auto title = game.lang.t(guild ? "lib.guilds.edit.dialog" : "lib.guilds.create.dialog");
    const auto dialog = game.theme().createViewDialog("guilds.edit", title, form, true);
    dialog->isModal = true;
    // The callback refers to this function's local variables, so it has to run before ask()
    // returns. The submit function is called later and therefore copies what it needs.
    return game.ui->ask<Ref<MiniGameGuild>>(dialog, [&](auto answer) {
        form->setup({
            .member = game.me(),
            .guild = guild,
            .countries = game.options.countries,
            .price = getEditPrice(guild),
            .currency = getEditCurrency(guild),
            .submitFn =
                [=, this, filled = form.get()] {
                    return game.ui->withLoadingModal(save(guild, filled->values()), 0ms).then(life(), answer);
                },
        });
    });
}

// Returns the new guild, or null after a change to an existing one.
Promise<Ref<MiniGameGuild>> MiniGameGuilds::save(Ref<MiniGameGuild> guild, Form form)
{
    // create() handles its own errors, whereas update() leaves them to its caller; hence the
    // handler on the second call alone.
    if (!guild)
        co_return co_await create(form);
    co_await update(form).otherwise(game.errors->getHandleError());
    co_return nullptr;
}

Promise<> MiniGameGuilds::showMemberEdit(Ref<Member> member)
{
    const auto form = game.theme().createGuildMemberEdit();
    const auto dialog = game.theme().createViewDialog("guilds.member", member->pseudo, form, true);
    dialog->isModal = true;
    // Both the submit and the kick function settle this one promise, through `end`.
    const Deferred<> changed;
    // Wraps the work of either button: success resolves the outer promise and hides the dialog.
    // The dialog is held weakly, because it contains the form that keeps these functions, and it
    // may be gone by the time the server replies.
    const auto end = [=, this, shown = WeakRef(dialog)](const Promise<>& work) {
        return work.then(
            life(),
            [=, this] {
                changed.resolve();
                if (const auto open = shown.lock())
                    game.ui->hideDialog(open, true);
            },
            [changed](const Failure& failure) {
                // The failure goes to the caller of showMemberEdit() and, thrown again, also to
                // the button's own promise.
                changed.reject(failure);
                throw failure;
            });
    };
    // The manager's own rights are the upper limit of the choice: a right hand with rights 2 can
    // give 0, 1 or 2, but not 3. Without a guild only 0 is left.
    form->setup({
        .rightsMax = mine() ? mine()->getRights(game.memberId()) : Member::RIGHTS_MEMBER,
        .member = member,
        .submitFn
        = [=, this, filled = form.get()] { return end(memberSetRights(member->memberId, filled->chosenRights())); },
        .kickFn = [=, this] { return end(showMemberKickConfirm(member->memberId)); },
    });
    game.ui->showDialog(dialog, true);
    return changed.promise();
}

Promise<> MiniGameGuilds::showRequestsList(Ref<MiniGameGuild> guild, Fn<void(const Ref<Member>&)> showProfile)
{
    // Loads into the guild that was passed in, as the requests are read from that same record
    // below. A failed load ends the method before the list is made.
    co_await game.ui->withLoadingModal(load(guild->guildId, guild), 0ms);
    const auto list = game.theme().createGuildRequestList();
    // Shared by accepting and rejecting. The reply is not read: the request is just erased from
    // the local list, so `members` stays as it was until the guild is loaded again.
    const auto answer = [=, this, shown = list.get()](const Ref<Member>& member, bool accepted) {
        return memberAccept(member->memberId, accepted).then(shown->life(), [=] {
            std::erase(guild->requests, member);
            shown->setup({ .requests = guild->requests });
        });
    };
    list->setup({
        .requests = guild->requests,
        .acceptFn =
            [=, this, shown = list.get()](const Ref<Member>& member) {
                const auto& lang = game.lang;
                // The warning handler belongs to the answer alone, so a declined confirmation
                // doesn't pass through it.
                return game.ui
                    ->showConfirm(lang.t("lib.guilds.accept.confirm"), { .title = lang.t("lib.guilds.accept") })
                    .then(shown->life(),
                        [=, this] { return answer(member, true).otherwise(game.errors->getHandleWarning()); });
            },
        .rejectFn = [=](const Ref<Member>& member) { return answer(member, false); },
        .profileFn = showProfile,
    });
    // Waiting here keeps `list` alive in the coroutine while the plain pointers to it are in use.
    co_await game.ui->showOnce(
        game.theme().createViewDialog("guilds.requests", game.lang.t("lib.guilds.request.list"), list, true));
}

}
