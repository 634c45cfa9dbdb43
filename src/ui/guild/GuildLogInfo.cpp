/*
 * Shows a guild log entry as text, time and icon. Update fetches the most recent log of a type and
 * passes it to Show, which takes the wording and the icon from the log table, or a member's
 * portrait if the entry is about one.
 */
#include "ui/guild/GuildLogInfo.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_LOG_INFO.h"
#include "model/guild/GuildLogContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"

namespace game {

// A defence against invaders is about a member only if it names a user. With a TargetUserID of 0
// it gets the table's icon.
static bool IsAboutMember(const GuildLogObj& log) {
    const EnumGuildLogType type = log.LogType();
    return type == EnumGuildLogType::FESTIVAL || (type == EnumGuildLogType::INVADER_DEFENSE && log.TargetUserID > 0);
}

void GuildLogInfo::Update(EnumGuildLogType logType) {
    const auto log = MyGuild::GuildLogContainer().GetRecentLog(logType);
    if (!log) {
        lbl_Log->text = logType == EnumGuildLogType::INVADER_DEFENSE ? "" : Util::Text("GUILD_UI_LOG_DEFAULT");
        lbl_LogTime->text = "";
        return;
    }
    Show(*log);
}
void GuildLogLine::Show(const GuildLogObj& log) {
    const auto* const row = COMMON_GUILD_LOG_INFO::Instance().GetTABLE(static_cast<std::int64_t>(log.MyObjID.KIND()));
    // Without a table row there is neither text nor icon, so the line stays as it was.
    if (!row) return;
    const std::vector<std::string> params = log.LogParam();
    lbl_Log->text = params.empty()
                        ? Util::Text(row->TextKey)
                        : Util::TextFormatAll(row->TextKey, std::vector<FormatArgument>(params.begin(), params.end()));
    lbl_LogTime->text = log.GetDateString();

    const bool isAboutMember = IsAboutMember(log);
    spr_LogIconBG->object().setActive(isAboutMember);
    if (isAboutMember) {
        const auto member = MyGuild::GuildMemberContainer().GetData(static_cast<std::uint64_t>(log.TargetUserID));
        // A target who is not among the guild's members gets the portrait with image 1.
        Util::SetPortraitRound(spr_LogIcon, custom_Portrsit, member ? member->ImageID : 1);
    } else {
        custom_Portrsit->Deactivate();  // it may still show the previous log's member
        spr_LogIcon->setEnabled(true);
        Util::SpriteTo(spr_LogIcon, row->SpriteKey);
    }
}

}  // namespace game
