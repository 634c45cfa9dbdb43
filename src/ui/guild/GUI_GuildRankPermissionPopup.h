// Lists what members of each rank may do in the guild.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GuildRankPermissionPopup final : public PopupDisplay {
public:
    static constexpr int kRanks = 5;  // from the master's down to 1
    struct ItemData {
        std::string name;
        int minRank = 0, maxRank = 0;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lbl_Name{"lbl_Name"};
        BoundList<SceneObject> go_Allowed{"go_Allowed", kRanks};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    BoundList<Label> lbl_Rank{"lbl_Rank", kRanks};
    Bound<UISheet> sheetPermissions{"sheetPermissions"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
};

}  // namespace game
