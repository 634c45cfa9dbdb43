// Texts of one language by their key, out of one or more files. Some name a sprite: "sprite;atlas;name".
#pragma once
#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/containers/HashMap.h"

namespace game {

class QdtTextGroup {
public:
    enum class Group { Fixed, Common };  // Fixed: built into the application, so there before any patch
    struct SPRITE {
        std::string_view atlasPath, spriteName;
    };

    // False, with a line in the log, if the file is missing; throws if it has no table of texts.
    bool Load(const std::string& pathFilename, bool fixedText);
    bool Reload();  // all files once more

    // The results are valid until the next Reload.
    std::optional<std::string_view> GetText(std::string_view key) const;
    std::optional<SPRITE> GetSprite(std::string_view key) const;
    const HashMap<std::string_view, std::string_view>& GetTABLE() const { return m_texts; }

private:
    struct File {
        std::string path;
        bool fixedText;
    };
    bool Read(const File& file);
    void ReadRow(std::string_view line);

    std::vector<File> m_files;
    std::deque<std::string> m_contents;  // keys and texts point into them
    HashMap<std::string_view, std::string_view> m_texts;
};

}  // namespace game
