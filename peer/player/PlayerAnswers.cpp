// What the game server answers about the player himself: his looks, his rank, his tactics.
#include "core/text/ByteText.h"
#include "net/Error.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_USER.h"
#include "net/proto/GS_VIP.h"
#include "peer/Clock.h"
#include "peer/OnRequest.h"
#include "peer/People.h"
#include "peer/Player.h"
#include "peer/field/FieldNews.h"
#include "peer/field/Trips.h"
#include "peer/guild/GuildFriends.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/Membership.h"
#include "peer/items/Boosts.h"
#include "peer/items/Inventory.h"
#include "peer/items/Purse.h"
#include "peer/player/Career.h"
#include "peer/player/Profile.h"
#include "peer/player/Tactics.h"

namespace peer {

using namespace game;

Answers OnRequest::GS_USER_PRESENTCONDITION_STATE_UPDATE_REQ(
    Player& me, const proto::GS_USER_PRESENTCONDITION_STATE_UPDATE_REQ& asked) {
    me.profile->statusBoard = asked.State();
    return {Make(answer::GS_USER_PRESENTCONDITION_STATE_UPDATE_ACK{.State = me.profile->statusBoard})};
}

Answers OnRequest::GS_USER_OPINION_REQ(Player&, const proto::GS_USER_OPINION_REQ&) {
    return {Make(answer::GS_USER_OPINION_ACK{})};
}

Answers OnRequest::GS_USER_MODEL_UPDATE_REQ(Player& me, const proto::GS_USER_MODEL_UPDATE_REQ& asked) {
    me.profile->model = asked.ModelID();
    return {Make(answer::GS_USER_MODEL_UPDATE_ACK{.User = {{.HeroModelID = me.profile->model}}})};
}

Answers OnRequest::GS_USER_IMAGE_UPDATE_REQ(Player& me, const proto::GS_USER_IMAGE_UPDATE_REQ& asked) {
    me.profile->picture = asked.ImageID();
    me.profile->pictureTime = NowMS() / 1'000;
    return {Make(answer::GS_USER_IMAGE_UPDATE_ACK{
        .IsCustom = 1, .User = {{.ImageID = me.profile->picture, .ImageUpdateTime = me.profile->pictureTime}}})};
}

Answers OnRequest::GS_COMMANDER_USE_CUSTOM_PORTRAIT_REQ(Player& me,
                                                        const proto::GS_COMMANDER_USE_CUSTOM_PORTRAIT_REQ& asked) {
    me.profile->usesPicture = asked.Use() == 1;
    return {Make(answer::GS_COMMANDER_USE_CUSTOM_PORTRAIT_ACK{.Use = me.profile->usesPicture})};
}

Answers OnRequest::GS_COMMANDER_SKIN_SELECT_REQ(Player& me, const proto::GS_COMMANDER_SKIN_SELECT_REQ& asked) {
    me.profile->Wear(asked.KIND());
    return {Make(answer::GS_COMMANDER_SKIN_SELECT_ACK{.CommanderSkin = {me.profile->Worn()}})};
}

Answers OnRequest::GS_USER_NAME_UPDATE_REQ(Player& me, const proto::GS_USER_NAME_UPDATE_REQ& asked) {
    const std::string name = Util::GetString(asked.Name());
    if (FindPerson(name)) {  // mail is addressed by name
        return {Refusal(ePACKET_ID::GS_USER_NAME_UPDATE_ACK, static_cast<int>(proto::Error::E_LOGIN_BANNED_NAME))};
    }
    if (!Pay(me, {.gold = 30})) return {};  // as in COMMON_ITEM_TICKET_INFO
    me.profile->name = name;
    Answers answers{Changed(me, {.Assets = Supplies(me)}), Make(answer::GS_USER_NAME_UPDATE_ACK{.User = {Self(me)}})};
    IntroducePlayer(me);
    for (const auto& march : me.trips->RenameMarches()) answers.push_back(Tell(march));
    if (!me.guilds->HasPlayer()) return answers;
    answers.push_back(TellMember(me));
    answers.push_back(Make(answer::GS_GUILD_MEMBER_WORKERS_NFY{.Workers = me.friends->Rename(name)}));
    return answers;
}

Answers OnRequest::GS_USER_ENVIRONMENT_UPDATE_REQ(Player& me, const proto::GS_USER_ENVIRONMENT_UPDATE_REQ& asked) {
    const auto* const chosen = asked.ActivePushOption();
    me.profile->alarms.emplace();
    if (chosen) me.profile->alarms->assign(chosen->ActivePushOption().begin(), chosen->ActivePushOption().end());
    return {Make(answer::GS_USER_ENVIRONMENT_UPDATE_ACK{})};
}

Answers OnRequest::GS_USER_FIND_NAME_REQ(Player&, const proto::GS_USER_FIND_NAME_REQ& asked) {
    answer::GS_USER_FIND_NAME_ACK found;
    const Person* const person = FindPerson(Util::GetString(asked.Name()));
    if (person) found.User = {person->Tell()};
    return {Make(found)};
}

Answers OnRequest::GS_USER_COMMANDER_INFO_REQ(Player& me, const proto::GS_USER_COMMANDER_INFO_REQ& asked) {
    const std::int64_t who = asked.UserDataBaseID();
    const Person* const other = FindPerson(who);
    const auto guild = me.guilds->Of(who);
    auto shown = Profile::Show(Know(me, who), other ? other->hero : 1, other ? other->level : 3);
    if (guild) shown.GuildMemberRank = guild->rank;
    return {Make(answer::GS_USER_COMMANDER_INFO_ACK{.CommanderShow = shown})};
}

Answers OnRequest::GS_COMMANDER_RANK_GET_REQ(Player& me, const proto::GS_COMMANDER_RANK_GET_REQ&) {
    std::vector<std::int32_t> ranks;
    for (int rank = 1; rank <= me.career->Rank(); ++rank) ranks.push_back(rank);
    return {Make(answer::GS_COMMANDER_RANK_GET_ACK{.Rank = std::move(ranks), .PromotedTime = me.career->Promoted()})};
}

Answers OnRequest::GS_COMMANDER_RANK_REWARD_REQ(Player& me, const proto::GS_COMMANDER_RANK_REWARD_REQ&) {
    if (me.career->salaryTime / kDaySeconds == Today()) return {};
    me.career->salaryTime = NowMS() / 1000;
    me.purse->gifts += me.career->Salary();
    return {Make(answer::GS_COMMANDER_RANK_REWARD_ACK{.Assets = Supplies(me)}), Changed(me, {})};
}

Answers OnRequest::GS_COMMANDER_PRESET_LEARN_REQ(Player& me, const proto::GS_COMMANDER_PRESET_LEARN_REQ& asked) {
    if (const auto learned = me.tactics->Learn(asked, me.career->Level())) {
        return {Make(*learned)};
    }
    return {};
}

Answers OnRequest::GS_COMMANDER_PRESET_INITIALIZE_REQ(Player& me,
                                                      const proto::GS_COMMANDER_PRESET_INITIALIZE_REQ& asked) {
    if (!Spend(me, Boosts::kCleanSheet)) return {};
    auto done = me.tactics->Forget(asked.SlotNumb());
    done.Asset = Supplies(me);
    done.Item = me.boosts->Items();
    return {Make(done)};
}

Answers OnRequest::GS_COMMANDER_MODIFY_SHAPE_REQ(Player& me, const proto::GS_COMMANDER_MODIFY_SHAPE_REQ& asked) {
    const int slot = asked.CurrPreset();
    if (!me.tactics->Choose(slot)) return {};
    return {Make(answer::GS_COMMANDER_MODIFY_SHAPE_ACK{.CurrPreset = slot})};
}

Answers OnRequest::GS_VIP_DAILY_REWARD_REQ(Player& me, const proto::GS_VIP_DAILY_REWARD_REQ&) {
    return {Make(me.profile->Reward(NowMS() / 1000, *me.bag))};
}

}  // namespace peer
