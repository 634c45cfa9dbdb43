// Bookmarks of places on the field map, kept by the player or his guild. The player can go to a place, bookmark it, or
// share it with others.
//     Open<GUI_BookmarkPopup>({.cell = cell, .page = GUI_BookmarkPopup::Register});
#pragma once
#include "core/FieldCell.h"
#include "core/containers/HashSet.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BookmarkPopup final : public PopupDisplay {
public:
    enum Page { All, Preference, OfGuild, Friend, Enemy, Move, Register, Share };  // the first five list bookmarks
    struct PARAM {
        ObjID object;  // what stands at the place, if it should be named
        int level = 1;
        std::string name, subName, guildNick;
        FieldCell cell;
        Page page = Move;
    };
    struct ItemData {
        ObjID id;
        std::string name, shownName;  // shownName: translated if the player asked for it
        std::string icon;
        FieldCell cell;
        bool IsGuilds() const { return id.KIND() == 1; }
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        enum { kDelete, kRename, kTranslate };  // what a tap on a row's button means
        Bound<Label> lbl_position{"lbl_position"}, lbl_markName{"lbl_markName"};
        Bound<Button> btn_delete{"btn_delete"}, btn_modify{"btn_modify"}, btn_translation{"btn_translation"};
        Bound<Sprite> spr_BookMark{"spr_BookMark"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    static constexpr int kTypes = 4, kIcons = 4;

    Tabs tabs{"btn_button", nullptr, 8};
    Bound<Button> btn_close{"btn_close"};
    Bound<SceneObject> go_bookmarkPage{"go_bookmarkPage"};
    Bound<UISheet> sheetList_bookmark{"go_bookmarkPage/sheetList_bookmark"};

    Bound<SceneObject> go_movePage{"go_movePage"};
    Bound<Label> lbl_moveTitle{"go_movePage/lbl_moveTitle"};
    Bound<Input> input_xPos{"go_movePage/input_xPos"}, input_yPos{"go_movePage/input_yPos"};
    Bound<Button> btn_move{"go_movePage/btn_move"};

    Bound<SceneObject> go_registerPage{"go_registerPage"};
    Bound<Input> input_name{"go_registerPage/input_name"};
    Bound<Label> lbl_position{"go_registerPage/lbl_position"};
    Bound<UIButtonEx> btn_register{"go_registerPage/btn_register"};
    Bound<RadioObjects> radio_register{"go_registerPage/radio_register"};
    BoundList<Button> btn_arrayRegisterType{"go_registerPage/btn_arrayRegisterType", kTypes};
    Bound<RadioObjects> radio_iconGuild{"go_registerPage/radio_iconGuild"};
    BoundList<UIButtonEx> btn_arrayIconGuildType{"go_registerPage/radio_iconGuild/btn_arrayIconGuildType", kIcons};
    BoundList<Label> lbl_iconGuildName{"go_registerPage/radio_iconGuild/lbl_iconGuildName", kIcons};
    BoundList<Sprite> spr_arrayIconDimmed{"go_registerPage/radio_iconGuild/spr_arrayIconDimmed", kIcons};

    Bound<SceneObject> go_sharePage{"go_sharePage"};
    Bound<Input> input_xPos_share{"go_sharePage/input_xPos_share"}, input_yPos_share{"go_sharePage/input_yPos_share"};
    Bound<Button> btn_share2Server{"go_sharePage/btn_share2Server"}, btn_share2Guild{"go_sharePage/btn_share2Guild"};
    Bound<Button> btn_share2Cpy{"go_sharePage/btn_share2Cpy"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void Begin();
    void ShowTexts();
    void OnPage(int page);
    void ShowPlaces();
    void ShowChoice();
    void GoTo(FieldCell cell);
    void OnClickPlace(ItemData& item);
    void OnClickPlaceButton(ItemData& item, int button);
    void Delete(ObjID id);
    void OnClickMove();
    void OnChooseType(int type);
    void OnChooseIcon(int icon);
    std::string_view ReasonAgainst() const;  // text key of the reason; empty: the place can be bookmarked
    void OnClickRegister();
    enum class ShareWith { Server, Guild, Clipboard };
    void OnClickShare(ShareWith whom);

    PARAM m_param;
    int m_type = 0, m_icon = 0;
    HashSet<ObjID> m_translated;  // bookmarks that the player wants to read in his language
};

// Renames a bookmark.
//     Open<GUI_BookmarkModifiedPopup>({.bookmark = id});
class GUI_BookmarkModifiedPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID bookmark;
    };
    Bound<Label> lbl_position{"lbl_position"};
    Bound<Input> input_name{"input_name"};
    Bound<Button> btn_register{"btn_register"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void OnClickRegister();
    template <class Answer>
    void OnRenamed(const Answer&) {
        Close();
    }

    PARAM m_param;
};

}  // namespace game
