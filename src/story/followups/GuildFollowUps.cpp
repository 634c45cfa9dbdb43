/*
 * Shows toasts about the player's guild: members who join, new notices, and buildings whose status
 * has changed. Each function first compares the state before with the state now, or reads the kind
 * of change, and stays silent if it isn't one worth telling. Names are put through MakeNameTagText
 * before they go into the message.
 */
#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "model/User.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildNoticeContainer.h"
#include "story/followups/FollowUps.h"
#include "ui/messages/ToastMessage.h"

namespace game {

void followups::WelcomeGuildMember(const DATA_BASE_INFO_GUILD_MEMBER& changed) {
    const auto& member = changed.curr;
    // Someone who was already in the container, such as a member whose rank changes, doesn't count
    // as new.
    const bool isNew = !changed.prev.ExistInContainer && member.ExistInContainer;
    // Nothing is shown for a member of rank R5 or for the player himself.
    if (!isNew || member.Rank == EnumGuildMemberRank::R5 || member.MemberID == User::ObjID().DatabaseID()) return;
    const std::string name = Util::MakeNameTagText("", "", member.MemberName,
                                                   TagLook{EnumNameTagType::ToastMessage, EnumNameTagTarget::Ally});
    ToastMessage::Show(Util::TextFormat("GUILD_UI_JOIN_NOTICE", name));
}
void followups::TellGuildNotice(const DATA_BASE_INFO_GUILD_NOTICE& changed) {
    // Shows one toast for each new notice, so three at once give three toasts; entries in another
    // state are passed over.
    for (const auto& [id, state] : changed.dicUpserted) {
        if (state == DATA_BASE_INFO_GUILD_NOTICE::State::New)
            ToastMessage::Show(Util::Text("COMMON_PUSH_GUILD_NOTICE"));
    }
}

// Looks for the exact pair of old and new status, as Active alone doesn't tell a finished
// construction from a finished relocation. A pair that isn't listed, such as Constructing to
// Removed, gives an empty text, which the caller takes as nothing to tell.
static std::string_view MessageOf(const DATA_BASE_INFO_GUILD_BUILDING_STATUS::ChangedInfo& changed) {
    using enum EnumGuildBuildingStatus;
    constexpr struct {
        EnumGuildBuildingStatus before, now;
        std::string_view text;
    } kMessages[] = {{None, Constructing, "GUILD_BUILDING_CONSTRUCTION_START"},
                     {Constructing, Active, "GUILD_BUILDING_CONSTRUCTION_COMPLETE"},
                     {Removed, Active, "GUILD_BUILDING_RELOCATION_COMPLETE"},
                     {Active, Removed, "GUILD_BUILDING_RECOVERY_COMPLETE"}};
    for (const auto& message : kMessages) {
        if (message.before == changed.PrevStatus && message.now == changed.CurrStatus) return message.text;
    }
    return {};
}
void followups::TellGuildBuilding(const DATA_BASE_INFO_GUILD_BUILDING_STATUS& changed) {
    for (const auto& [id, status] : changed.dicChangedData) {
        const auto* const row = COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(id.KIND()));
        const std::string_view message = MessageOf(status);
        // Goes on to the next building, so one without a table row or a message doesn't silence
        // the others.
        if (!row || message.empty()) continue;
        const std::string name = Util::MakeNameTagText("", "", Util::Text(row->Name),
                                                       TagLook{EnumNameTagType::Field_UI, EnumNameTagTarget::Ally});
        ToastMessage::Show(Util::TextFormat(message, name));
    }
}

}  // namespace game
