// Keeps small values beyond the end of the program: keys and texts in one file that only its owner can read.
//
// Each change is written to the file at once, so a kill loses at most the change being written. `save` also protects
// against a loss of power.
#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

namespace engine {

class Preferences {
public:
    explicit Preferences(std::string path);
    ~Preferences();
    Preferences(const Preferences&) = delete;

    bool has(std::string_view key) const { return Find(key); }
    std::string get(std::string_view key, std::string_view fallback = {}) const;
    int get(std::string_view key, int fallback) const;  // also returns the fallback if the value isn't a number
    float get(std::string_view key, float fallback) const;
    void set(std::string_view key, std::string_view value);
    void set(std::string_view key, int value);
    void set(std::string_view key, float value);
    void remove(std::string_view key);
    void removeAll();
    void save();
    void purge();  // erases old values from the file as well, such as the login after a logout

    // Part of the file couldn't be read. The rest is there, but a missing key may have been lost.
    bool damaged() const { return m_damaged; }

private:
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view key) const { return std::hash<std::string_view>()(key); }
    };
    const std::string* Find(std::string_view key) const;
    void Read();
    void Append(std::string_view key, const std::string_view* value);
    bool Rewrite();

    std::unordered_map<std::string, std::string, Hash, std::equal_to<>> m_values;
    std::string m_path;
    int m_file = -1;
    std::size_t m_fileSize = 0;
    std::size_t m_usedSize = 0;  // size of the file without outdated changes
    bool m_damaged = false;
    bool m_readable = true;  // false: the file is left as it is
};

Preferences& preferences();  // the game's, in its data folder
void closePreferences();     // the next call of preferences() reads the file anew, as after a restart

}  // namespace engine
