// Finds players by their name and hands the chosen one back.
//     Open<GUI_UserSearchPopup>({.onChosen = {this, &GUI_X::Invite}});  // void Invite(const FoundUser& user)
#pragma once
#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

namespace proto {
template <class T>
class List;
struct GS_USER_FIND_NAME_ACK;
struct GS_USER_FIND_NAME_NEW_ACK;
struct INFO_USER;
}  // namespace proto

struct FoundUser {
    std::uint64_t id = 0;
    std::string name, guildNick;
    std::int64_t battlePower = 0;
    std::uint64_t imageID = 0;  // of the player's portrait
    std::int32_t commanderRank = 0, level = 0;
};
std::vector<FoundUser> FoundUsers(const proto::List<proto::INFO_USER>& users, bool withSelf = false);
bool CanSearchFor(const std::string& name, bool canFindSelf = false);  // if not, tells the player why

class GUI_UserSearchPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::string userName = {};  // initial search text
        Callable<void(const FoundUser&)> onChosen = {};
        Callable<void(bool chosen)> onClosed = {};
        bool canFindSelf = false;
    };
    class Block : public UISheetBlock<FoundUser> {
    public:
        BoundGroup<PlayerTag> player{""};
        Bound<Label> m_lblBattlePoint{"m_lblBattlePoint"};

    protected:
        void OnUpdatedBlock(const FoundUser& user) override;
    };

    Bound<Input> m_inputSearch{"m_inputSearch"};
    Bound<Button> m_btnSearch{"m_btnSearch"};
    Bound<UISheet> m_sheetSearchList{"m_sheetSearchList"};
    Bound<SceneObject> m_goEmpty{"m_goEmpty"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    void OnClick_Search();
    void Search();
    void OnFound(const proto::GS_USER_FIND_NAME_NEW_ACK* answer, const IPACKET_ERROR* error);
    void OnNameFound(const proto::GS_USER_FIND_NAME_ACK* answer, const IPACKET_ERROR* error);
    void ShowUsers(std::vector<FoundUser> users);
    void OnChosen(FoundUser& user);

    PARAM m_param;
    std::string m_wanted;  // the name that the server is looking for
    bool m_chosen = false;
};

}  // namespace game
