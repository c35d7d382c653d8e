// CollisionWorld keeps one object of the collision library for each collider, and asks the library which of them touch.
#include "engine/physics/CollisionWorld.h"

#include <btBulletCollisionCommon.h>

#include "engine/physics/Body.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// btBoxShape takes half sizes, so a flat collider reaches 1000 to either side along its z axis.
// Two unturned ones can thus touch until their depths are more than 2000 apart.
constexpr float kFlatDepth = 1000;
// The smallest half size of a shape: a box with a thickness of 0 becomes 0.004 thick.
constexpr float kLeastSize = 0.002f;

btVector3 ToLibrary(Vec3 v) {
  return {v.x, v.y, v.z};
}

Vec3 FromLibrary(const btVector3& v) {
  return {v.x(), v.y(), v.z()};
}

// The origin of the triangles is the middle of the mesh's bounds, like that of the other shapes.
std::unique_ptr<btTriangleMesh> MakeTriangles(const MeshCollider& mesh) {
  auto triangles = std::make_unique<btTriangleMesh>();
  // Refresh puts the library's object at the scaled centre of the shape, so the corners must be
  // counted from that centre. Otherwise the offset would apply twice.
  const Vec3 shift = mesh.center - mesh.LocalShape().center;
  const Vec3 scale = mesh.Owner().WorldScale();
  const auto corner = [&](size_t i) { return ToLibrary((mesh.vertices[mesh.triangles[i]] + shift) * scale); };
  // A triangle with an index beyond the vertices is left out whole. A negative index would become
  // a huge one in the cast and fail the same test.
  const auto known = [&](size_t i) { return size_t(mesh.triangles[i]) < mesh.vertices.size(); };
  for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    if (known(i) && known(i + 1) && known(i + 2)) triangles->addTriangle(corner(i), corner(i + 1), corner(i + 2));
  }
  return triangles;
}

std::unique_ptr<btCollisionShape> MakeShape(const Shape& shape, btTriangleMesh* triangles) {
  btVector3 half = ToLibrary(shape.size / 2);
  half.setMax({kLeastSize, kLeastSize, kLeastSize});
  switch (shape.kind) {
    case Shape::Kind::Box:
      return std::make_unique<btBoxShape>(half);
    case Shape::Kind::Flat:
      return std::make_unique<btBoxShape>(btVector3(half.x(), half.y(), kFlatDepth));
    case Shape::Kind::Sphere:
      return std::make_unique<btSphereShape>(half.x());
    case Shape::Kind::Capsule:
      // The library measures a capsule's height between the centres of its round ends. A size of
      // (1, 2, 1) gives a radius of 0.5 and a height of 2 * (1 - 0.5) = 1, which is 2 from tip to
      // tip.
      return std::make_unique<btCapsuleShape>(half.x(), 2 * (half.y() - half.x()));
    case Shape::Kind::Mesh:
      if (triangles->getNumTriangles() > 0) return std::make_unique<btBvhTriangleMeshShape>(triangles, true);
  }
  return std::make_unique<btEmptyShape>();
}

// OverlapCollector collects the points at which `self` comes within reach of another object.
struct OverlapCollector : btCollisionWorld::ContactResultCallback {
  OverlapCollector(const btCollisionObject& self, Collider* other, float reach, std::vector<Overlap>& overlaps)
      : self(self), other(other), overlaps(overlaps) {
    m_closestDistanceThreshold = reach;
  }

  btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* first, int, int,
                           const btCollisionObjectWrapper*, int, int) override {
    if (point.getDistance() > m_closestDistanceThreshold) return 0;
    // The library's normal points from its second object to its first, and `self` may be either,
    // so the sign is turned where needed to lead away from `other`. The depth is the distance
    // negated: -0.05 is an overlap 0.05 deep.
    const Vec3 normal = FromLibrary(point.m_normalWorldOnB) * (first->getCollisionObject() == &self ? 1.f : -1.f);
    overlaps.push_back({other, FromLibrary(point.getPositionWorldOnB()), normal, -point.getDistance()});
    return 0;
  }

  const btCollisionObject& self;
  Collider* other;
  std::vector<Overlap>& overlaps;
};

// A Probe is an upright capsule that is no part of the world.
struct Probe : btCollisionObject {
  // The height given here includes both round ends, unlike the library's, so they are taken off. A
  // height below twice the radius leaves a sphere instead of a negative length.
  Probe(Vec3 center, float radius, float height) : capsule(radius, std::max(height - 2 * radius, 0.f)) {
    setCollisionShape(&capsule);
    getWorldTransform().setOrigin(ToLibrary(center));
  }

  btCapsuleShape capsule;
};

btDefaultCollisionConstructionInfo SmallPools() {
  btDefaultCollisionConstructionInfo info;
  info.m_defaultMaxPersistentManifoldPoolSize = 16;
  info.m_defaultMaxCollisionAlgorithmPoolSize = 16;
  return info;
}

}  // namespace

// A Mirror ties a collider to its object in the library and remembers the shape and placement it
// last passed on. The object's user pointer leads back to the Mirror, so a Mirror must not move in
// memory; that is why mirrors_ holds pointers.
struct CollisionWorld::Mirror {
  Collider* collider = nullptr;
  uint64_t ticket = 0;
  const Mover* mover = nullptr;  // only compared, never read
  std::optional<int> onlyLayer{};
  Shape local{};
  Shape scaled{};
  uint32_t placement = 0;
  std::unique_ptr<btTriangleMesh> triangles{};
  std::unique_ptr<btCollisionShape> shape{};  // none until the first Sync
  btCollisionObject object{};

  static Mirror& Of(const btBroadphaseProxy* proxy) {
    return *static_cast<Mirror*>(static_cast<btCollisionObject*>(proxy->m_clientObject)->getUserPointer());
  }

  bool IsFlat() const { return local.kind == Shape::Kind::Flat; }

  // The rule is one-sided, so FindContacts asks both colliders. One with onlyLayer set accepts
  // only solid colliders on that layer and refuses a trigger even there.
  bool Meets(const Mirror& other) const {
    return !onlyLayer || (!other.collider->isTrigger && other.collider->Owner().layer == *onlyLayer);
  }

  bool IsBoxAround(Vec3 point) const {
    const Vec3 inside = FromLibrary(object.getWorldTransform().invXform(ToLibrary(point)));
    return local.kind == Shape::Kind::Box && Bounds{-scaled.size / 2, scaled.size / 2}.Contains(inside);
  }

  // Flat colliders never pass, so rays and capsules do not find them. They take part in
  // FindContacts alone.
  bool Passes(ColliderFilter filter) const {
    return !IsFlat() && Layers::Contains(filter.layers, collider->Owner().layer) &&
           (filter.triggers || !collider->isTrigger) && (filter.movers || !mover);
  }

  void Refresh(btCollisionWorld& world) {
    const Object& owner = collider->Owner();
    const Shape wanted = collider->LocalShape();
    const bool isNew = !shape;
    if (!isNew && wanted == local && placement == owner.PlacementVersion()) return;
    local = wanted;
    placement = owner.PlacementVersion();

    const Shape before = std::exchange(scaled, collider->ScaledShape());
    // A collider that merely moves or turns keeps its shape, since building one from a mesh is
    // costly.
    if (isNew || before.size != scaled.size) {
      if (local.kind == Shape::Kind::Mesh) triangles = MakeTriangles(static_cast<MeshCollider&>(*collider));
      shape = MakeShape(scaled, triangles.get());
      object.setCollisionShape(shape.get());
    }
    const Quat turn = owner.Rotation();
    // The centre is scaled already and still has to be turned. With the owner at (10, 0, 0),
    // turned by 180 degrees about y, a centre of (1, 0, 0) puts the middle at (9, 0, 0).
    const Vec3 middle = owner.Position() + turn * scaled.center;
    object.setWorldTransform(btTransform(btQuaternion(turn.x, turn.y, turn.z, turn.w), ToLibrary(middle)));
    if (isNew) world.addCollisionObject(&object);
    // Ray tests and Near search by the stored bounds. The library's own step, which would renew
    // them, is not run here, so without this line a moved collider would be sought in its old
    // place.
    world.updateSingleAabb(&object);
  }
};

struct CollisionWorld::Library {
  btDefaultCollisionConfiguration configuration{SmallPools()};
  btCollisionDispatcher dispatcher{&configuration};
  btNullPairCache noPairs;  // CollisionWorld itself looks around the few movers for pairs
  btDbvtBroadphase broadphase{&noPairs};
  btCollisionWorld world{&dispatcher, &broadphase, &configuration};

  // The collector is a member, because every mover asks in every step and its memory is reused.
  struct : btBroadphaseAabbCallback {
    std::vector<Mirror*> found;
    bool process(const btBroadphaseProxy* proxy) override {
      found.push_back(&Mirror::Of(proxy));
      return true;
    }
  } collector;

  // Near returns the colliders whose bounds come within reach of the object's, ordered by ticket. The list is valid
  // until the next call.
  const std::vector<Mirror*>& Near(const btCollisionObject& object, float reach) {
    collector.found.clear();
    btVector3 min, max;
    object.getCollisionShape()->getAabb(object.getWorldTransform(), min, max);
    const btVector3 margin(reach, reach, reach);
    broadphase.aabbTest(min - margin, max + margin, collector);
    // The broadphase reports in the order of its tree, which changes as things move. Sorting gives
    // callers the order in which the colliders were switched on.
    std::sort(collector.found.begin(), collector.found.end(), [](auto a, auto b) { return a->ticket < b->ticket; });
    return collector.found;
  }

  void CollectOverlaps(btCollisionObject& self, Mirror& other, float reach, std::vector<Overlap>& overlaps) {
    OverlapCollector collector(self, other.collider, reach, overlaps);
    world.contactPairTest(&self, &other.object, collector);
  }
};

CollisionWorld::CollisionWorld() : library_(std::make_unique<Library>()) {
  World::Current().At(Stage::Physics, Act<&CollisionWorld::Step>(this));
}

CollisionWorld::~CollisionWorld() {
  library_.reset();  // the library still reads the mirrors, so it ends first
}

// The library does not get the object yet: the next Sync builds the shape and adds it, and
// hasNewcomers_ makes a query that comes earlier call Sync first. Rising tickets keep mirrors_
// sorted, which the search in Remove relies on.
void CollisionWorld::Add(Collider& collider) {
  auto mirror = std::make_unique<Mirror>();
  mirror->collider = &collider;
  mirror->ticket = ++lastTicket_;
  mirror->object.setUserPointer(mirror.get());
  if (!collider.onlyLayer.empty()) mirror->onlyLayer = Layers::Number(collider.onlyLayer);
  collider.ticket_ = lastTicket_;
  mirrors_.push_back(std::move(mirror));
  hasNewcomers_ = true;
}

// Tickets start at 1, so the 0 left in the collider matches no mirror and a second Remove does
// nothing. A mirror without a shape was not yet added to the library.
void CollisionWorld::Remove(Collider& collider) {
  const uint64_t ticket = std::exchange(collider.ticket_, 0);
  const auto place =
      std::partition_point(mirrors_.begin(), mirrors_.end(), [&](auto& m) { return m->ticket < ticket; });
  if (place == mirrors_.end() || (*place)->ticket != ticket) return;
  if ((*place)->shape) library_->world.removeCollisionObject(&(*place)->object);
  mirrors_.erase(place);
}

void CollisionWorld::Sync() {
  const uint32_t version = World::Current().Root().TreeVersion();
  // The exchange stands before the ||, so the new version is stored in either case. Movers are
  // looked up again only when the tree has changed or a collider is new.
  const bool treeChanged = std::exchange(treeVersion_, version) != version || hasNewcomers_;
  hasNewcomers_ = false;
  for (const auto& mirror : mirrors_) {
    if (treeChanged) mirror->mover = mirror->collider->Owner().GetAbove<Mover>();
    mirror->Refresh(library_->world);
  }
}

std::optional<RayHit> CollisionWorld::Raycast(const Ray& ray, float length, ColliderFilter filter) {
  if (hasNewcomers_) Sync();
  const Vec3 end = ray.origin + ray.direction.Normalized() * length;
  if (end == ray.origin) return std::nullopt;

  struct Nearest : btCollisionWorld::ClosestRayResultCallback {
    using ClosestRayResultCallback::ClosestRayResultCallback;
    // The filter applies before the exact test, so a collider that fails it cannot hide one behind
    // it.
    bool needsCollision(btBroadphaseProxy* proxy) const override { return Mirror::Of(proxy).Passes(filter); }
    ColliderFilter filter;
  } nearest(ToLibrary(ray.origin), ToLibrary(end));
  nearest.filter = filter;
  library_->world.rayTest(nearest.m_rayFromWorld, nearest.m_rayToWorld, nearest);
  if (!nearest.hasHit()) return std::nullopt;
  // The library gives the hit as a share of the ray: 0.25 of a length of 40 is a distance of 10.
  return RayHit{.collider = static_cast<Mirror*>(nearest.m_collisionObject->getUserPointer())->collider,
                .point = FromLibrary(nearest.m_hitPointWorld),
                .normal = FromLibrary(nearest.m_hitNormalWorld).Normalized(),
                .distance = nearest.m_closestHitFraction * length};
}

std::vector<Collider*> CollisionWorld::CollidersInCapsule(Vec3 center, float radius, float height,
                                                          ColliderFilter filter) {
  if (hasNewcomers_) Sync();
  Probe probe(center, radius, height);
  std::vector<Collider*> found;
  for (Mirror* other : library_->Near(probe, 0)) {
    if (!other->Passes(filter)) continue;
    // If the capsule's middle lies inside a box, the library would work out how deep, which is slow and not needed.
    const bool buried = other->IsBoxAround(center);
    std::vector<Overlap> overlaps;
    if (!buried) library_->CollectOverlaps(probe, *other, 0, overlaps);
    if (buried || !overlaps.empty()) found.push_back(other->collider);
  }
  return found;
}

std::vector<Overlap> CollisionWorld::OverlapsOfCapsule(Vec3 center, float radius, float height, float reach,
                                                       ColliderFilter filter) {
  if (hasNewcomers_) Sync();
  Probe probe(center, radius, height);
  std::vector<Overlap> overlaps;
  for (Mirror* other : library_->Near(probe, reach)) {
    if (other->Passes(filter)) library_->CollectOverlaps(probe, *other, reach, overlaps);
  }
  return overlaps;
}

std::vector<Contact> CollisionWorld::FindContacts() {
  std::vector<Contact> contacts;
  std::vector<Overlap> overlaps;
  for (const auto& self : mirrors_) {
    if (!self->mover) continue;
    for (Mirror* other : library_->Near(self->object, kSkin)) {
      // Two colliders with different movers find each other, and the pair is kept only from the
      // lower ticket. With tickets 3 and 7, the turn of 3 keeps it and the turn of 7 skips it. A
      // collider without a mover has no turn, so its pairs are kept from the mover's side.
      const bool seenFromOther = other->mover && other->ticket < self->ticket;
      // The test for a shared mover also rules out the collider itself, which Near finds among the
      // others.
      if (other->mover == self->mover || seenFromOther || other->IsFlat() != self->IsFlat()) continue;
      if (!self->Meets(*other) || !other->Meets(*self)) continue;
      const bool isTrigger = self->collider->isTrigger || other->collider->isTrigger;
      overlaps.clear();
      library_->CollectOverlaps(self->object, *other, isTrigger ? 0 : kSkin, overlaps);
      if (overlaps.empty()) continue;
      contacts.push_back({{self->collider, self->ticket},
                          {other->collider, other->ticket},
                          isTrigger,
                          overlaps.front().point,
                          overlaps.front().normal});
    }
  }
  return contacts;
}

void CollisionWorld::Step() {
  Sync();
  // The contacts are complete before a listener hears of them, so listeners may add or remove
  // colliders without disturbing the loops over mirrors_.
  reporter_.Report(FindContacts());
}

}  // namespace engine
