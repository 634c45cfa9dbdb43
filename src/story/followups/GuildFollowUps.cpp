#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "model/User.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildNoticeContainer.h"
#include "story/followups/FollowUps.h"
#include "ui/messages/ToastMessage.h"

namespace game {

void followups::WelcomeGuildMember(const DATA_BASE_INFO_GUILD_MEMBER& changed) {
    const auto& member = changed.curr;
    const bool isNew = !changed.prev.ExistInContainer && member.ExistInContainer;
    if (!isNew || member.Rank == EnumGuildMemberRank::R5 || member.MemberID == User::ObjID().DatabaseID()) return;
    const std::string name = Util::MakeNameTagText("", "", member.MemberName,
                                                   TagLook{EnumNameTagType::ToastMessage, EnumNameTagTarget::Ally});
    ToastMessage::Show(Util::TextFormat("GUILD_UI_JOIN_NOTICE", name));
}
void followups::TellGuildNotice(const DATA_BASE_INFO_GUILD_NOTICE& changed) {
    for (const auto& [id, state] : changed.dicUpserted) {
        if (state == DATA_BASE_INFO_GUILD_NOTICE::State::New)
            ToastMessage::Show(Util::Text("COMMON_PUSH_GUILD_NOTICE"));
    }
}

}  // namespace game
