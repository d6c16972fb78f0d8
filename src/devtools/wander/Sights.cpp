/*
 * Gathers the names of operations and windows in one set during the walk, and splits the full
 * lists by that set at the end. Operations are noted when they are asked for and again when they
 * are answered, windows when they open. The listeners for the server and the windows are attached
 * at each launch, so this object must exist before the first one.
 */
#include "devtools/wander/Sights.h"

#include "core/Game.h"
#include "engine/time/Streams.h"
#include "foundation/Format.h"
#include "net/operations/Operation.h"
#include "net/operations/OperationWatch.h"
#include "net/operations/UserOperations.h"
#include "standin/StandInServer.h"
#include "ui/framework/windows/AbstractWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/framework/windows/WindowsHolder.h"

Sights::Sights(Walk& walk)
    : _walk(walk) {
    OperationWatch::Asked.Add(this, [this](const Operation& operation) { Meet(operation.GetKind().Name); });
    OperationWatch::Answered.Add(
        this, [this](const Operation& operation, const BaseResponse&) { Meet(operation.GetKind().Name); });
    walk.Launched.Add(this, [this] {
        _walk.device.Server().Heard.Add(this, [this](const std::string& action, std::string_view) {
            // These two operations go directly to the QueryManager, so `OperationWatch::Asked` isn't raised
            // for them.
            for (const OperationKind* kind : {&MultiRequestOperation::Kind, &FBDeleteConfirmOperation::Kind})
                if (action == kind->Action) Meet(kind->Name);
        });
        Streams::NextFrame().Then(this, [this] { // GameRoot creates `Game::Windows` in its first frame
            Game::Windows->WindowOpenEvent.Add(
                this, [this](AbstractWindow* window) { Meet(window->Class().Name()); });
        });
    });
}

void Sights::Meet(std::string_view name) {
    // Repeated names go to the diary too; only the set drops them.
    _walk.diary.Mix(name);
    // The set compares transparently, so the lookup needs no std::string, and one is made only for
    // a new name.
    if (!_met.contains(name)) _met.emplace(name);
}

std::string Sights::Report() const {
    std::set<std::string> windows, operations;
    for (const auto& [name, path] : WindowsHolder::Windows()) windows.insert(name);
    for (const OperationKind* known : OperationKind::All()) operations.insert(known->Name);

    std::string text;
    // If only B of the windows A and B was opened, the first two lines are "Windows met: B" and
    // "Windows never met: A".
    for (const auto& [title, names] : {std::pair("Windows", &windows), std::pair("Operations", &operations)})
        for (const bool isMet : {true, false}) {
            text += Format("{} {}:", title, isMet ? "met" : "never met");
            for (const std::string& name : *names)
                if (_met.contains(name) == isMet) text += " " + name;
            text += "\n";
        }
    return text;
}
