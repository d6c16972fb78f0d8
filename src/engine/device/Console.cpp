/*
 * Keeps the console's commands in one list sorted by name, and runs typed lines against it. Run
 * puts a line into the history, Split cuts it into words, and RunWords looks up the command and
 * calls its stored function, which converts the words through Read. A failure on this way is an
 * exception, which Run catches and logs. The list is reached through Entries, which first drops
 * the commands whose owners are gone.
 */
#include "engine/device/Console.h"

#include "engine/core/Failure.h"
#include "engine/core/Log.h"
#include "engine/time/Engine.h"

#include <algorithm>
#include <stdexcept>

struct Console::Entry {
    ConsoleCommand about;
    Action action;
    Ref<Counted> owner;
    // Tells a command that never had an owner, which stays, from one whose owner has been
    // destroyed. In both cases `owner` is empty.
    bool owned;
};

namespace {
constexpr std::size_t LongestHistory = 50;
std::vector<std::string> history;
// A reset clears only the typed lines. The commands stay.
const bool KNOWN = RegisterReset([] { history.clear(); });

bool IsBlank(char letter) {
    return letter == ' ' || letter == '\t';
}

std::string_view Trim(std::string_view text) {
    while (!text.empty() && IsBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && IsBlank(text.back())) text.remove_suffix(1);
    return text;
}

/// Takes a text in quotes off the line, up to the closing quote. \" and \\ stand for a quote and a backslash.
std::string TakeQuoted(std::string_view& line) {
    std::string text;
    // The first step skips the opening quote, the later ones the letter just handled.
    for (line.remove_prefix(1); !line.empty(); line.remove_prefix(1)) {
        // The closing quote is taken off too, so that Split goes on behind it.
        if (line.front() == '"') return line.remove_prefix(1), text;
        // Before any other letter a backslash stands for itself, so "a\b" keeps it.
        if (line.front() == '\\' && line.size() > 1 && (line[1] == '"' || line[1] == '\\'))
            line.remove_prefix(1);
        text += line.front();
    }
    throw std::invalid_argument("A quote is not closed");
}

// Cuts a line at its blanks. The line `say "a b" ""` gives three words: say, a b, and an empty
// one. A quote counts only at the start of a word: `a"b c"` gives `a"b` and `c"`.
std::vector<std::string> Split(std::string_view line) {
    std::vector<std::string> words;
    for (line = Trim(line); !line.empty(); line = Trim(line)) {
        if (line.front() == '"') {
            words.push_back(TakeQuoted(line));
            continue;
        }
        const auto end = std::ranges::find_if(line, IsBlank);
        words.emplace_back(line.begin(), end);
        line.remove_prefix(words.back().size());
    }
    return words;
}

std::string KindName(const Kind& kind) {
    switch (kind.shape) {
    case Shape::Flag:
        return "true|false";
    case Shape::Integer:
        return "whole number";
    case Shape::Real:
        return "number";
    case Shape::Enumeration: {
        std::string names;
        for (const EnumName& member : kind.names())
            names += (names.empty() ? "" : "|") + std::string(member.name);
        // An enumeration without names can only be described as a number.
        return names.empty() ? "whole number" : names;
    }
    default:
        return "text";
    }
}
} // namespace

std::vector<Console::Entry>& Console::Entries() {
    // Allocated at the first use, because commands are added while the program starts.
    static auto* const entries = new std::vector<Entry>;
    // This may move or destroy entries at any call, so pointers and references to entries from an
    // earlier call must not be used after it.
    std::erase_if(*entries, [](const Entry& entry) { return entry.owned && !entry.owner; });
    return *entries;
}

Console::Entry* Console::Find(std::string_view name) {
    std::vector<Entry>& entries = Entries();
    const auto found =
        std::ranges::find_if(entries, [&](const Entry& entry) { return entry.about.name == name; });
    return found == entries.end() ? nullptr : &*found;
}

// Removing the old command first keeps the names unique. Inserting before the first greater name
// keeps the list sorted, which Complete relies on.
bool Console::Add(ConsoleCommand about, Action action, Ref<Counted> owner, bool owned) {
    Remove(about.name);
    std::vector<Entry>& entries = Entries();
    const auto place =
        std::ranges::find_if(entries, [&](const Entry& entry) { return entry.about.name > about.name; });
    entries.insert(place, {std::move(about), std::move(action), std::move(owner), owned});
    return true;
}

void Console::Remove(std::string_view name) {
    std::erase_if(Entries(), [&](const Entry& entry) { return entry.about.name == name; });
}

// --- Running a typed line ---

bool Console::Run(std::string_view typed) {
    // A copy, because `typed` may be an entry of the history, which changes below.
    const std::string line(Trim(typed));
    if (line.empty()) return false;
    try {
        // Taking out an equal line first means that repeating a line in a full history doesn't
        // push out the oldest one.
        std::erase(history, line);
        if (history.size() == LongestHistory) history.erase(history.begin());
        // Stored before it runs, so that a mistyped line can be fetched from the history and
        // corrected.
        history.emplace_back(line);
        LogMessage("> " + history.back());
        RunWords(Split(line));
        return true;
    } catch (...) {
        // Only a warning, because the line may just be mistyped.
        LogWarning("[Console] " + Failure::Current().Text());
        return false;
    }
}

// Needs at least one word. Run ensures this by refusing blank lines. "help" is compared before the
// search, so an added command of that name can't be reached from here.
void Console::RunWords(Words words) {
    const std::string name = words.front();
    words.erase(words.begin());
    if (name == "help") return Help();
    const Entry* entry = Find(name);
    if (!entry) throw std::invalid_argument("Unknown command \"" + name + "\"; \"help\" lists them all");
    // Read steps through the words without looking for their end, so the count must be right
    // before the command runs.
    if (words.size() != entry->action.parameters.size()) throw std::invalid_argument("Usage: " + Usage(name));
    const auto run = entry->action.run; // a copy, because the command may remove itself
    // Keeps the owner alive until the command returns, even if the command drops the last other
    // reference to it.
    const Keep<Counted> owner(entry->owner.Get());
    run(words);
}

// Converts each word into the variable of its argument. At the first word that doesn't fit it
// throws, so the command's function isn't called with half of its arguments.
void Console::Read(const Words& words, std::initializer_list<Argument> arguments) {
    auto word = words.begin();
    for (const Argument& argument : arguments) {
        if (!ParseMember(*argument.kind, argument.value, *word))
            throw std::invalid_argument("\"" + *word + "\" is no " + KindName(*argument.kind));
        ++word;
    }
}

void Console::Help() {
    for (const Entry& entry : Entries())
        LogMessage(Usage(entry.about.name) + " - " + entry.about.description);
}

// --- Help while a line is typed ---

std::vector<std::string> Console::Names(std::string_view begin) {
    std::vector<std::string> names;
    for (const Entry& entry : Entries())
        if (entry.about.name.starts_with(begin)) names.push_back(entry.about.name);
    return names;
}

// With "load" and "lobby" in the list, "l" becomes "lo". A beginning that fits no name comes back
// unchanged.
std::string Console::Complete(std::string_view begin) {
    const std::vector<std::string> names = Names(begin);
    if (names.empty()) return std::string(begin);
    if (names.size() == 1) return names.front() + " ";
    // The names are sorted, so all of them share the beginning that the first and the last one share.
    const std::string &first = names.front(), &last = names.back();
    // The end of both names is passed, because either can be the shorter one.
    return {first.begin(), std::mismatch(first.begin(), first.end(), last.begin(), last.end()).first};
}

// A command "sound" with one parameter of Shape::Flag and the hint "now" gives "sound [true|false]
// now".
std::string Console::Usage(std::string_view name) {
    const Entry* entry = Find(name);
    if (!entry) return {};
    std::string usage = entry->about.name;
    for (const Kind* parameter : entry->action.parameters) usage += " [" + KindName(*parameter) + "]";
    return entry->about.hint.empty() ? usage : usage + " " + entry->about.hint;
}

// The list itself, not a copy: the next Run changes it.
const std::vector<std::string>& Console::History() {
    return history;
}
