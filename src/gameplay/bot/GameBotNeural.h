#pragma once

#include "engine/net/HttpRequest.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/bot/GameBot.h"

/// What the scoring service answers.
struct GameBotNeuralMoveData {
    std::string MoveEfficiencyArrayString;
    int TopMove = 0;
    RECORD(GameBotNeuralMoveData);

    /// The score of each move, by its number. Throws when the text holds none.
    std::vector<float> MoveEfficiencyArray() const;
};

/// Lets a service on a developer's machine choose the moves, to try a model on real levels. This one scores
/// every move. A service that can't be reached, or fails three times, ends the run with an error and a
/// window.
class GameBotNeural : public GameBot {
public:
    /// Models of three strengths listen side by side.
    static inline int EasyPort = 8102, MediumPort = 8104, HardPort = 8103;
    static inline int CurrentNeuralPort = MediumPort;
    static inline std::string Host = "127.0.0.1";
    static inline double SecondsToAnswer = 30;
    /// The form of address of a service on the local network; the bots don't use it.
    static constexpr const char* LAN_PREDICT_URL = "http://{}:8000/predict?position=";

    using GameBot::GameBot;
    BotEnum Type() const override { return BotEnum::Neural; }
    Promise<Candidate> GetBestMoveCandidate() override;

protected:
    /// The numbers of moves, the best first.
    using Ranking = std::vector<int>;

    virtual std::string Name() const { return "BotNeural"; }
    virtual std::string URL() const;
    virtual HttpRequest Request() const;
    /// Throws a JsonError for what is worth asking again for, anything else for what isn't.
    virtual Ranking ReadAnswer(const std::string& text) const;
    /// The possible move of this number; otherwise the log tells why there is none.
    virtual const Combination* FindMove(int index, const CombinationFinder::Found& moves) const;

    std::string TAG() const { return "[" + Name() + "]"; }

private:
    Promise<Ranking> GetMoveDataIterations();
    Promise<std::string> GetMoveData();
};

/// Its service is sent the board as planes, and names the moves that it likes.
class GameBotNeuralMatrix : public GameBotNeural {
public:
    static inline int Port = 8200;

    using GameBotNeural::GameBotNeural;
    BotEnum Type() const override { return BotEnum::NeuralMatrix; }

protected:
    std::string Name() const override { return "BotNeuralMatrix"; }
    std::string URL() const override;
    HttpRequest Request() const override;
    Ranking ReadAnswer(const std::string& text) const override;
    const Combination* FindMove(int index, const CombinationFinder::Found& moves) const override;
};
