// The place of the player's guild in its alliance: which guilds are above and below it, where one could be, and which
// want to be there.
#pragma once
#include "model/guild/GuildBaseInfo.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"

namespace game {

struct GuildAlliancePage {
    struct ItemData {
        bool bIsTop = false;  // above his own guild
        int place = 0;
        GuildBaseInfoObj::AllianceData guild;  // without an id: it is free
        bool mayChange = false;                // he is the master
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
        bool isTop = false;  // it wants to be above his own guild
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
