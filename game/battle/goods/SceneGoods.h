// SceneGoods registers all things of one battle, by serial number (SID). Every client registers them in the same order,
// so that a SID can travel in a command; no SID is used twice. Things get scene objects only if the registry has a
// `root`.
#pragma once

#include "game/battle/goods/Fixtures.h"
#include "game/battle/goods/GoodsFiles.h"
#include "game/battle/goods/GoodsPackages.h"
#include "game/battle/goods/LootThings.h"
#include "game/battle/map/PVPSceneMap.h"

namespace engine {
class Collider;
}

namespace game {

class ThingStatePVE;

enum class SceneGoodsType { ThingStatePVP, ThingStatePVE, Character };
ENUM(SceneGoodsType, ThingStatePVP, ThingStatePVE, Character)

class SceneGoods : public Entry, public IMapGoods {
 public:
  static constexpr const char* dataBlock = "DataCenter";
  // These make an object of a goods file, which is a list, for readers that take only objects.
  static constexpr const char* WrapperHead = R"({"listInfos":)";
  static constexpr const char* WrapperTail = "}";

  explicit SceneGoods(std::string sceneName = {});
  ~SceneGoods() override;

  static SceneGoods* goods();  // that of the current battle, or null

  // Loading. Containers roll their loot as they are made, so the battle's services must be running.

  void Attach(SceneGoodsType type, Action<> complete = {});
  void AttachThings(PVPSceneMap& onto, Action<> complete) override;
  void SetMap(PVPSceneMap* battleMap);
  std::string LoadedGoodsPath() const;
  static std::string SavedGoodsPath();

  // During the battle.

  ThingState* GetThingState(int sid) const;
  template <class T>
  T* Find(int sid) const {
    return dynamic_cast<T*>(GetThingState(sid));
  }

  // AddThingStatePVP returns null for a kind that cannot appear during a battle, and for a missing row.
  ThingStatePVP* AddThingStatePVP(int aid, FPVec3 position, FPVec3 forward, Object* parent = nullptr);
  ThingStatePVP* AddThingStatePVP(int id, GoodsType type, FPVec3 position, FPVec3 forward, Object* parent = nullptr);
  ThingStatePVP* AddThingStatePVP(int id, GoodsType type, const std::string& name, const std::string& path,
                                  FPVec3 position, FPVec3 forward, int collider, int trigger, int precision,
                                  Object* parent = nullptr);
  ThingStatePVP* AddThingStatePVP(int id, GoodsType type, Object* object, FPVec3 position, FPVec3 forward, int collider,
                                  int trigger, int precision, Object* parent = nullptr);
  TSColliderQuad* AttachModelFixPVP(ThingStatePVP& thing, int model, FP precision = 100, bool colliderMap = true);

  // When a thing is removed, every Ref to it becomes null at once. Plain pointers to it are valid until the next
  // SyncFrame.
  void RemoveThingState(int sid);
  void RemoveThingStateDelay(int sid);
  void SyncFrame();
  void ClearCanBreakbleDicData();
  void ClearThornDicData();
  void Hash(StateHash& hash) const;

  // An AID packs an item's or a thing's type and id into one number.

  static void ParseAID(int aid, GoodsType& type, int& id);
  static bool ParseAID(int aid, ItemType& type, int& id);
  static int CapsuleAID(GoodsType type, int id);
  static int CapsuleAID(ItemType type, int id);

  // Scene objects. If a template is missing, the object is empty.

  static Object& CreateGO(const std::string& name, Object* parent, Vec3 localPosition, const std::string& path);
  static Object& CreatGoodsGOPVP(const std::string& name, FPVec3 position, FPVec3 forward, Object* parent,
                                 const std::string& path);
  static Object& CreatGoodsGOPVE(const std::string& name, Vec3 position, Vec3 forward, Object* parent,
                                 const std::string& path);
  static void ResetGoodsGOPVP(Object* object, FPVec3 position, FPVec3 forward, Object* parent);
  static void ResetGoodsGOPVE(Object* object, Vec3 position, Vec3 forward, Object* parent);

  // Things on the engine's colliders, which are for scripts. They are defined in game/battle/scripted.

  ThingStatePVE* AddThingStatePVE(int aid, Vec3 position, Vec3 forward, Object* parent = nullptr);
  ThingStatePVE* AddThingStatePVE(int id, GoodsType type, Vec3 position, Vec3 forward, Object* parent = nullptr);
  ThingStatePVE* AddThingStatePVE(int id, GoodsType type, const std::string& name, const std::string& path,
                                  Vec3 position, Vec3 forward, int collider, int trigger, int precision,
                                  Object* parent = nullptr);
  ThingStatePVE* AddThingStatePVE(int id, GoodsType type, Object* object, Vec3 position, Vec3 forward, int collider,
                                  int trigger, int precision, Object* parent = nullptr);
  static engine::Collider* AttachModelFixPVE(Object* object, int model, float precision = 100);
  void EnterThingState(ThingState* state);
  void ExitThingState(ThingState* state);

  SceneMap::Loader loader;
  std::function<bool(const ThingWrapper&)> ThingCheck;  // for scripts: a record that it refuses gets no SID
  Ref<Object> root;

  // While a file is being read, its Attach has this set.
  Action<> OnCompleteThing, OnCompleteCharacter;

  std::vector<ThingWrapper> allThing;
  std::vector<CharacterWrapper> allCharacter;
  std::vector<std::shared_ptr<ThingState>> allThingState;  // the thing with a SID is at SID - 1

  // A removed thing leaves an empty entry in these dictionaries.
  Dictionary<int, Ref<ThingStatePVPPortal>> allThingStatePortal;  // by portal id
  Dictionary<int, Ref<ICanBreakbleThing>> allCanBreakbleThing;    // by SID, like the next two
  Dictionary<int, Ref<ThingStatePVPThorn>> allThornThing;
  Dictionary<int, Ref<ThingStatePVPPickDrop>> allDropPick;
  std::vector<Ref<ThingState>> allShowOnUI;
  Ref<ThingStatePVPPharos> PVPPharos;

  ThingGoodsPackage gPackage;
  ThingSpecialPackage sPackage;
  ItemGoodsPackage package;
  bool hasTriggers = false;
  std::vector<Ref<ThingState>> allTriggers;  // things on the engine's colliders in which the player stands
  std::vector<int> delaySIDs;

  FIELDS(SceneGoods, root, allThing, allCharacter, allThingState, allThingStatePortal, allCanBreakbleThing,
         allThornThing, allDropPick, allShowOnUI, PVPPharos, gPackage, sPackage, package, hasTriggers, allTriggers,
         delaySIDs)

 private:
  struct Order {
    ThingGoods identity{};
    std::string name{}, extraId{};
    Object* object = nullptr;
    FPVec3 position{}, forward{};
    int collider = 0, trigger = 0, precision = 0;
  };

  static const Thing_Fix* RowOf(GoodsType type, int id);
  Object* ObjectFor(const std::string& name, const std::string& path, Object* parent) const;
  void LoadThings(SceneGoodsType type);
  void AddRecordPVE(const ThingWrapper& record);
  ThingStatePVP* AttachThingStatePVP(const Order& order);
  void Index(ThingStatePVP& thing);
  void Register(std::shared_ptr<ThingState> thing, ThingGoods identity);

  std::string sceneName_;
  Ref<PVPSceneMap> map_;
  std::vector<std::shared_ptr<ThingState>> removed_;
};

}  // namespace game
