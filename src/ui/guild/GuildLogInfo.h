// Shows the latest entry of the guild's log, in a strip of a guild window.
//     BoundGroup<GuildLogInfo> logInfo{"logInfo"};
//     logInfo->Update(EnumGuildLogType::FESTIVAL);
#pragma once
#include "core/EnumsFwd.h"
#include "engine/Bound.h"
#include "engine/Widgets.h"
#include "ui/controls/CustomPortrait.h"

namespace game {
struct GuildLogObj;

struct GuildLogLine {  // a single entry, as in a row of a list
    Bound<CustomPortrait> custom_Portrsit{"custom_Portrsit"};
    Bound<Sprite> spr_LogIcon{"spr_LogIcon"}, spr_LogIconBG{"spr_LogIconBG"};  // BG: frame of a member's portrait
    Bound<Label> lbl_Log{"lbl_Log"}, lbl_LogTime{"lbl_LogTime"};

    void Show(const GuildLogObj& log);
};
struct GuildLogInfo : GuildLogLine {
    Bound<Button> btn_Log{"btn_Log"};

    void Update(EnumGuildLogType logType);
};

}  // namespace game
