// Lists the notices of the player's guild, newest first. A touch opens a notice, which can then be translated; leaders
// can also delete it or make it the main notice.
#pragma once
#include <set>

#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct GuildNoticeObj;

class GUI_GuildNoticeListPopup final : public PopupDisplay {
public:
    struct ItemData {
        ObjID id;
        std::string writer, rankName, level, text, date;
        std::uint64_t portrait = 0;
        std::int32_t commanderRank = 0;
        bool isMain = false, isOpened = false, isChangeable = false, isTranslatable = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        enum { kDelete, kSetMain, kTranslate };
        BoundGroup<PlayerTag> player{""};
        Bound<Label> lbl_Level{"lbl_Level"}, lbl_Rank{"lbl_Rank"}, lbl_Date{"lbl_Date"}, lbl_Notice{"lbl_Notice"};
        Bound<SceneObject> go_Main{"go_Main"};
        Bound<Button> btn_Delete{"btn_Delete"}, btn_SetMain{"btn_SetMain"}, btn_Translate{"btn_Translate"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheetNotices{"sheetNotices"};
    Bound<Button> btn_Write{"btn_Write"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskForNotices();
    void ShowAll();
    void OnClickNotice(ItemData& item);
    void OnClickButton(ItemData& item, int button);
    void OnClickWrite();
    void Translate(const ObjID& id);
    void TranslateAgain();

    ObjID m_opened;
    std::set<ObjID> m_translated;  // notices that are shown translated
};

}  // namespace game
