#pragma once

#include "engine/core/Kind.h"

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

/// The name of a console command, and the texts that explain it.
struct ConsoleCommand {
    std::string name;
    std::string description = {};
    std::string hint = {}; ///< explains the arguments; shown after their types
};

/// Commands that a developer types into the console while the game runs. The parameters of a command's
/// function say which arguments it takes. A text with spaces needs quotes.
///     Console::Add({"lang", "Another language"}, [](const std::string& code) { … });
class Console {
public:
    /// Adds a command, and replaces one of the same name. Always returns true, so that a global constant can
    /// be initialised with the call.
    template <Captureless F>
    static bool Add(ConsoleCommand about, F action) {
        return Add(std::move(about), Take(std::function(std::move(action))), {}, false);
    }
    /// Adds a command that is removed when its owner is destroyed.
    template <class F>
    static bool Add(ConsoleCommand about, Counted* owner, F action) {
        return Add(std::move(about), Take(std::function(std::move(action))), owner, true);
    }
    static void Remove(std::string_view name);

    /// Runs a typed line. False if the line is empty or fails. The log has the reason of a failure.
    static bool Run(std::string_view line);

    /// The sorted names of the added commands that begin with `begin`.
    static std::vector<std::string> Names(std::string_view begin = {});
    /// Completes the beginning of a command's name, as far as all fitting names are equal. If only one name
    /// fits, a space follows it.
    static std::string Complete(std::string_view begin);
    /// The name of an added command, the types of its arguments, and its hint. "" for an unknown command.
    static std::string Usage(std::string_view name);

    /// The lines that were typed last, each of them once, the latest at the end.
    static const std::vector<std::string>& History();

private:
    using Words = std::vector<std::string>;
    struct Argument {
        const Kind* kind;
        void* value;
    };
    struct Action {
        std::vector<const Kind*> parameters;
        std::function<void(const Words&)> run;
    };
    struct Entry;

    template <class R, class... Args>
    static Action Take(std::function<R(Args...)> action) {
        return {{&kindOf<std::decay_t<Args>>...}, [action = std::move(action)](const Words& words) {
                    std::tuple<std::decay_t<Args>...> values;
                    std::apply(
                        [&](auto&... value) {
                            Read(words, {Argument{&kindOf<std::decay_t<Args>>, &value}...});
                            action(value...);
                        },
                        values);
                }};
    }
    static bool Add(ConsoleCommand about, Action action, Ref<Counted> owner, bool owned);
    static void Read(const Words& words, std::initializer_list<Argument> arguments);
    static std::vector<Entry>& Entries();
    static Entry* Find(std::string_view name);
    static void RunWords(Words words);
    static void Help();
};
