// Lists the players of this server who will invade the other one. The server's general chooses them beforehand.
//     Open<GUI_ServerInvasionWindow>();
#pragma once
#include "core/Ptr.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {
// It is used here only by reference, so a declaration is enough. Code that reads its fields needs
// the full type.
struct FoundUser;
namespace proto {
struct GS_SERVER_INVASION_USER_LIST_ACK;
}

class GUI_ServerInvasionWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    // The values are indexes into the names in SortBlock::OnUpdatedBlock, so both must keep the
    // same order.
    enum class SortType { LEVEL, POWER, STRING };
    // A copy of one user, taken by ShowUsers. It doesn't follow later changes to that user; only
    // the next draw does.
    struct Invader {
        std::uint64_t id = 0;
        std::string name, guildNick;
        std::int32_t level = 0;
        std::int64_t battlePower = 0;
        std::uint64_t portrait = 0;
        bool canRemove = false;  // whether the player may remove this one
        // Every field counts, canRemove too, so two copies of the same user differ once the owner
        // flag has changed.
        bool operator==(const Invader&) const = default;
    };
    class UserBlock : public UISheetBlock<Invader> {
    public:
        static constexpr const char* OBJECTID = "UserBlock";
        Bound<Sprite> sprPortrait{"sprPortrait"};
        Bound<CustomPortrait> customPortrait{"CustomPortrait"};
        Bound<Label> lblName{"lblName"}, lblLV{"lblLV"}, lblPower{"lblPower"}, lblGuild{"lblGuild"};
        Bound<Button> btnDelete{"btnDelete"};

    protected:
        // The click is passed on to the sheet as a notification, which the window has bound to
        // OnClickRemove.
        void OnInitialized() override { NotifyOnClick(btnDelete); }
        void OnUpdatedBlock(const Invader& user) override;
    };
    // One entry of the list of orders. The mark is set when the list opens and isn't updated after
    // that.
    struct Sorting {
        SortType type{};
        bool isSelected = false;
    };
    class SortBlock : public UISheetBlock<Sorting> {
    public:
        static constexpr const char* OBJECTID = "SortBlock";
        Bound<Label> lblName{"lblName"};
        Bound<SceneObject> goSelected{"goSelected"};

    protected:
        void OnUpdatedBlock(const Sorting& sorting) override;
    };
    struct Chief {
        Bound<Sprite> sprChief{"sprChief"};
        // The bound name starts with a small letter, unlike the one in UserBlock, so the two
        // strings aren't interchangeable.
        Bound<CustomPortrait> customPortrait{"customPortrait"};
        Bound<Label> lblName{"lblName"}, lblLV{"lblLV"}, lblPower{"lblPower"}, lblGuild{"lblGuild"};
    };
    BoundGroup<Chief> m_chiefSlot{"m_chiefSlot"};
    Bound<Label> m_lblCapacity{"m_lblCapacity"};
    Bound<UISheet> m_sheetUser{"m_sheetUser"}, m_sheetSort{"m_sheetSort"};
    Bound<UIButtonEx> m_btnAllClear{"m_btnAllClear"}, m_btnAutoMakeUp{"m_btnAutoMakeUp"};
    Bound<UIButtonEx> m_btnAddUser{"m_btnAddUser"};
    Bound<Button> m_btnSort{"m_btnSort"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskForInvaders();
    void ShowChief();
    void ShowUsers();
    void ShowButtons();
    void OnList(const proto::GS_SERVER_INVASION_USER_LIST_ACK& answer);

    bool MayChange() const;  // also tells the player why not
    void OnClickFill(bool clear);
    void OnClickAdd();
    // The search popup calls this with its choice. Nothing is sent yet: the player has to confirm
    // before Add runs.
    void OnChosen(const FoundUser& user);
    void Add(std::uint64_t user);
    void OnClickRemove(Invader& user);
    void OnClickSort();
    void OnSort(Sorting& sorting);

    // It is false until the list's answer arrives, so the buttons that change the list start out
    // disabled.
    bool m_isOwner = false;           // whether the player may change the list
    std::optional<SortType> m_order;  // unset: the server's order
};

}  // namespace game
