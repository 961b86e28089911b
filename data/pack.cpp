#include "runtime/Amf.h"
#include "runtime/File.h"
#include "runtime/Json.h"

#include <cstdio>

using namespace runtime;

// Writes a file that every user of the machine can read, since any of them may start the program.
static void write(const File& target, const Bytes& bytes)
{
    using std::filesystem::perms, std::filesystem::perm_options;
    constexpr auto read = perms::group_read | perms::others_read, enter = perms::group_exec | perms::others_exec;
    target.write(bytes);
    std::filesystem::permissions(target.path(), read, perm_options::add);
    std::filesystem::permissions(target.path().parent_path(), read | enter, perm_options::add);
}

static void copy(const File& source, const File& target) { write(target, source.read()); }
static void pack(const File& source, const File& target) { write(target, writeAmf(readJson(source.readText()))); }

// pack-data FROM TO: packs the tables and texts of the folder FROM into TO, as the game loads them.
int main(int count, char** arguments)
{
    if (count != 3) {
        std::fprintf(stderr, "Usage: %s FROM TO\n", arguments[0]);
        return 2;
    }
    try {
        const Folder from(arguments[1]), to(arguments[2]);
        for (const char* name : { "config.json", "versions_light.json" })
            copy(from.file(name), to.folder("config").file(name));
        copy(from.file("settings.json"), to.file("settings.json"));
        using std::filesystem::copy_options;
        std::filesystem::copy(from.folder("pages").path(), to.folder("pages").path(),
            copy_options::recursive | copy_options::overwrite_existing);
        pack(from.file("data.json"), to.file("config/data.amf"));
        // The game asks for the .amf file, and for the .json file if there is none.
        for (const std::string language : { "en", "fr" }) {
            pack(from.file("lang/" + language + ".json"), to.file("assets/lang/" + language + ".amf"));
            copy(from.file("lang/" + language + ".json"), to.file("assets/lang/" + language + ".json"));
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
