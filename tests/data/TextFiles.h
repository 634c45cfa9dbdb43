// Gives a test texts of its own, in files like those that the patcher brings.
#pragma once
#include "DataFolder.h"
#include "data/shown/QdtText.h"
#include "data/tables/COMMON_TEXTLIST_INFO.h"

namespace game {

struct TextFiles : virtual DataFolder {
    TextFiles() { QdtText::Reset(); }
    ~TextFiles() override { QdtText::Reset(); }

    void WriteTexts(const std::string& file, const std::string& rows) {
        Write("qdt/language/" + file, "[Table]\n" + rows);
    }
    void WriteList(const std::string& files) {
        Write(
            "qdt/language/common_textlist_info.qdt",
            "[FIELDNAMES]\nLANGUAGE_KIND\tNAME\tTranslateCode\n[TABLE]\n[FIELDNAMES]\nGROUP_KIND\tFILENAME\n[GROUP]\n" +
                files);
    }
    void Load() {
        ASSERT_TRUE(COMMON_TEXTLIST_INFO::Instance().Load());
        QdtText::RegistCommonTextFiles();
        QdtText::LoadAllRegisted();
    }
    void LoadTexts(const std::string& rows) {  // only these, in English
        WriteList("1\ttexts\n");
        WriteTexts("eng/texts", rows);
        Load();
    }
};

}  // namespace game
