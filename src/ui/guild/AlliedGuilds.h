// A row for an allied guild: its mark and its tag.
//     sheetAlliance->SetItems<AlliedGuildBlock>(MyGuild::BaseInfo().ChildGuilds);
#pragma once
#include "model/guild/GuildBaseInfo.h"
#include "ui/sheets/UISheet.h"

namespace game {

class AlliedGuildBlock final : public UISheetBlock<GuildBaseInfoObj::AllianceData> {
public:
    Bound<Sprite> spr_MarkBackground{"spr_MarkBackground"}, spr_MarkSymbol{"spr_MarkSymbol"};
    Bound<Label> lbl_NickName{"lbl_NickName"};

protected:
    void OnUpdatedBlock(const Data& guild) override;
};

}  // namespace game
