#include "ui/debug/GUI_DebugTestBotPopup.h"

#include "data/shown/NameTag.h"
#include "engine/Named.h"
#include "model/field/FODIsle.h"
#include "net/proto/GS_DEVELOP.h"
#include "net/proto/INFO_SIMPLE.h"
#include "requests/Player.h"

namespace game {

void GUI_DebugTestBotPopup::OnBuilt() {
    using Me = GUI_DebugTestBotPopup;
    BindControlEvent(btnClose, &Me::Close, false);
    BindControlEvent(btnSend, &Me::OnClickSend);
    BindSheetEvent(sheetUser, eSheetEvent::ItemClicked, &Me::OnClickBot);
    sheetUser->m_selectStyle = UISheet::eStyle::SingleSelect;
    ReceivePacket(&Me::OnBots);
}
void GUI_DebugTestBotPopup::OnOpened(const Param&) {
    m_targetUserID = 0;
    sheetUser->SetItems<Block>({});
    SendHandle::SendGS_DEVELOP_GM_BOT_SEQUENCE_GET_DATA_REQ();
}

void GUI_DebugTestBotPopup::OnBots(const proto::GS_DEVELOP_GM_BOT_SEQUENCE_GET_DATA_ACK& message) {
    std::vector<ItemData> rows;
    for (const auto& record : message.IsleUsers()) {
        if (!record.GameObjID()) continue;
        FODIsleUser bot(*record.GameObjID());
        bot.SetData(record);
        const std::string name = Util::MakeNameTagText("", bot.GuildNick, bot.Name);
        rows.push_back(
            {bot.MyObjID.DatabaseID(), *Format("Name : {0}\nLV.{1} x:{2} y:{3}", name, bot.Level, bot.PosX, bot.PosY)});
    }
    sheetUser->SetItems<Block>(std::move(rows));
    for (int i = 0; i < sheetUser->ItemCount(); ++i) {
        if (sheetUser->GetItemData<ItemData>(i)->UserID == m_targetUserID) sheetUser->SelectItemAt(i);
    }
}
void GUI_DebugTestBotPopup::OnClickBot(const ItemData& bot) {
    m_targetUserID = bot.UserID;
}
void GUI_DebugTestBotPopup::OnClickSend() {
    const std::string& sequence = inputProperties->value;
    if (m_targetUserID == 0 || sequence.empty()) return;
    SendHandle::SendGS_DEVELOP_GM_BOT_SEQUENCE_SET_REQ(m_targetUserID, sequence);
}

static const Named<GUI_DebugTestBotPopup> s_named;

}  // namespace game
