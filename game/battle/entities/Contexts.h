// Contexts holds all entities of one battle: its players and monsters, the frames that wait for a pass, and two
// contexts that only scripts fill.
#pragma once

#include "engine/entity/Context.h"
#include "game/battle/entities/MonsterEntity.h"
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/lockstep/OutputFrame.h"

namespace game {

// The command of a predicted tick. Its FrameEntity's number is minus the command's index.
struct OperateCmdsComponent {
  std::vector<InputCmd> cmds{};
  FIELDS(OperateCmdsComponent, cmds)
};

struct SyncCmdsComponent {
  std::vector<InputCmd> cmds{};
  SystemInputs infos{};
  FIELDS(SyncCmdsComponent, cmds, infos)
};

class FrameEntity : public EntityOf<DestroyComponent, NumberComponent, OperateCmdsComponent, SyncCmdsComponent> {
 public:
  FIELDS(FrameEntity)
};

class GameEntity;

class IReadyListener {
 public:
  virtual ~IReadyListener() = default;
  virtual void OnReady(GameEntity& entity) = 0;
};

struct ReadyComponent {
  FIELDS(ReadyComponent)
};

// ReadyListenerComponent may sit on any GameEntity.
struct ReadyListenerComponent {
  std::vector<Ref<IReadyListener>> value{};
  FIELDS(ReadyListenerComponent, value)
};

class GameEntity : public EntityOf<AssetComponent, ReadyComponent, ReadyListenerComponent, ViewComponent> {
 public:
  FIELDS(GameEntity)
};

struct InputComponent {
  int frameNum = 0;
  InputCmd cmd{};
  FIELDS(InputComponent, frameNum, cmd)
};

struct OutputComponent {
  int frameNum = 0;
  std::vector<InputCmd> cmds{};
  FIELDS(OutputComponent, frameNum, cmds)
};

class InputEntity : public EntityOf<InputComponent, NumberComponent, OutputComponent> {
 public:
  FIELDS(InputEntity)
};

class PlayerContext : public Context<PlayerEntity, NumberComponent> {};
class MonsterContext : public Context<MonsterEntity, NumberComponent> {};
class FrameContext : public Context<FrameEntity, NumberComponent> {};
class InputContext : public Context<InputEntity, NumberComponent> {};

class GameContext : public Context<GameEntity> {
 public:
  // readyEntity is the one entity with a ReadyComponent, or null. SetIsReady makes and destroys that entity.
  GameEntity* readyEntity() const;
  bool IsReady() const;
  void SetIsReady(bool ready);
};

struct Contexts {
  FrameContext frame;
  GameContext game;
  InputContext input;
  MonsterContext monster;
  PlayerContext player;
  FIELDS(Contexts, frame, game, input, monster, player)

  // The Contexts of the current battle.
  static Contexts& sharedInstance();
  void Reset();
};

}  // namespace game
