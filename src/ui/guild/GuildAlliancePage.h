// Shows the place of the player's guild in its alliance: the guilds above and below it, free places, and the guilds
// that apply for one.
#pragma once
#include "model/guild/GuildBaseInfo.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"

namespace game {

struct GuildAlliancePage {
    struct ItemData {
        bool bIsTop = false;  // above the player's guild
        int place = 0;
        GuildBaseInfoObj::AllianceData guild;  // no id: the place is free
        bool mayChange = false;                // the player is the guild's master
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        enum Action { Add, Remove };
        Bound<Sprite> spr_MarkBackground{"spr_MarkBackground"}, spr_MarkSymbol{"spr_MarkSymbol"};
        Bound<Label> lbl_NickName{"lbl_NickName"};
        Bound<SceneObject> go_Top{"go_Top"};
        Bound<Button> btn_Add{"btn_Add"}, btn_Remove{"btn_Remove"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    struct ApplyData {
        ObjID sender, receiver;
        std::string name;
        bool isTop = false;  // it wants to be above the player's guild
        bool operator==(const ApplyData&) const = default;
    };
    class ApplyBlock : public UISheetBlock<ApplyData> {
    public:
        enum Answer { Accept, Refuse };
        Bound<Label> lbl_NickName{"lbl_NickName"};
        Bound<SceneObject> go_Top{"go_Top"}, go_Below{"go_Below"};
        Bound<Button> btn_Accept{"btn_Accept"}, btn_Refuse{"btn_Refuse"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ApplyData& item) override;
    };
    Bound<UISheet> sheet_Guilds{"sheet_Guilds"}, sheet_Applies{"sheet_Applies"};

    void ShowAll();
};

}  // namespace game
