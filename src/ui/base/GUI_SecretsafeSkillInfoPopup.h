// What a treasure's skill brings at each of its levels.
//     Open<GUI_SecretsafeSkillInfoPopup>({treasure->MyObjID.ContentID()});
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

// Keeps only the content ID; the rows are built again from the tables at each draw and handed over
// to the sheet.
class GUI_SecretsafeSkillInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        // 0 means that no treasure was given, and the popup closes when it draws.
        std::uint64_t contentID = 0;
    };
    struct ItemData {
        // Both the sort key of the list and the number on the level plate.
        std::int64_t level = 0;
        std::string skill;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        Bound<Label> m_lblDesc{"m_lblDesc"}, lblLevelUI{"lblLevelUI"};
        Bound<Sprite> sprLevelUIBG{"sprLevelUIBG"};

    protected:
        void OnUpdatedBlock(const ItemData& row) override;
    };
    Bound<Label> m_lblTitle{"m_lblTitle"};
    Bound<UISheet> m_sheetSkillDesc{"m_sheetSkillDesc"};

protected:
    void OnBuilt() override;

private:
    void ShowLevels();
    PARAM m_param;
};

}  // namespace game
