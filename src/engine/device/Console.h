#pragma once

#include "engine/core/Kind.h"

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

/// What a command is called, and what the list of commands says about it.
struct ConsoleCommand {
    std::string name;
    std::string description = {};
    std::string hint = {}; ///< about its arguments, after their kinds
};

/// Commands that a person types while the game runs. A command takes what the parameters of its action say:
/// numbers, flags, names of an enumeration, and texts, which stand in quotes when they have blanks.
///     Console::Add({"lang", "Another language"}, [](const std::string& code) { … });
/// Whatever comes of a line is answered in the log.
class Console {
public:
    /// Replaces a command of the same name. True, so that a constant can add it while the program starts.
    template <Captureless F>
    static bool Add(ConsoleCommand about, F action) {
        return Add(std::move(about), Take(std::function(std::move(action))), {}, false);
    }
    /// The command ends with its owner.
    template <class F>
    static bool Add(ConsoleCommand about, Counted* owner, F action) {
        return Add(std::move(about), Take(std::function(std::move(action))), owner, true);
    }
    static void Remove(std::string_view name);

    /// False when the line could not be run. Never throws.
    static bool Run(std::string_view line);

    /// The commands that begin like this, in the order of their names.
    static std::vector<std::string> Names(std::string_view begin = {});
    /// As much of the name as is certain, with a blank behind it when only one command is left.
    static std::string Complete(std::string_view begin);
    /// The name, its arguments and its hint; "" for an unknown command.
    static std::string Usage(std::string_view name);

    /// What was typed in this run, the latest last.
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
