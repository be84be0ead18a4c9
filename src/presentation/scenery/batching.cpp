/*
 * Merges many drawables into one per entry, so that they are drawn together. The helper reads its
 * dictionary and hands its root to each entry. An entry gathers the enabled drawables at and below
 * its objects, moves their points into the root's space, switches the originals off and puts the
 * joined mesh on a new child of the root.
 */
#include "presentation/scenery/batching.h"

#include "platform/ground/description/class_registration.h"
#include "platform/picture/drawable.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(BatchingCombineEntry)
PLATFORM_CLASS(RD_BatchingCombineHelper::SerialzateCombineMashMap)
PLATFORM_CLASS(RD_BatchingCombineHelper)

namespace {

class JoinedMesh {
public:
  void Add(const Mesh& kMesh, const Mat4& kPlace) {
    const int iFirst = static_cast<int>(m_kPoints.size());
    for (size_t i = 0; i < kMesh.points().size(); ++i) {
      const Vertex kCorner = kMesh.corner(i);
      m_kPoints.push_back(kPlace.point(kCorner.position));
      m_kTexturePoints.push_back(kCorner.texture);
      m_kColors.push_back(toColor(kCorner.color));
    }
    // Triangles index into their own mesh, so they shift by the points already joined: after a
    // first mesh of 4 points, 0, 1, 2 become 4, 5, 6.
    for (int iPoint : kMesh.triangles()) m_kTriangles.push_back(iFirst + iPoint);
  }
  MeshRef Make() const {
    MeshRef kMesh = Mesh::make();
    kMesh->set(m_kPoints, m_kTexturePoints, m_kColors, m_kTriangles);
    return kMesh;
  }

private:
  std::vector<Vec3> m_kPoints;
  std::vector<Vec2> m_kTexturePoints;
  std::vector<Color> m_kColors;
  std::vector<int> m_kTriangles;
};

// Of these objects and all below them, as far as they are on.
std::vector<MeshDrawable*> DrawablesOf(const std::vector<Ref<SceneObject>>& kObjects) {
  std::vector<MeshDrawable*> kDrawables;
  for (const SceneObject* kObject : kObjects)
    if (kObject && kObject->on()) std::ranges::copy(kObject->findBelow<MeshDrawable>(), std::back_inserter(kDrawables));
  return kDrawables;
}

void MakeBatch(SceneObject& kRoot, MeshRef kMesh, const MeshDrawable& kLike) {
  SceneObject& kObject = makeObject("Batch", &kRoot);
  kObject.layer = kLike.object().layer;
  MeshDrawable& kBatch = kObject.add<MeshDrawable>();
  kBatch.mesh = std::move(kMesh);
  kBatch.materials = kLike.materials;
  kBatch.group = kLike.group;
  kBatch.order = kLike.order;
  kBatch.castsShadow = kLike.castsShadow;
  kBatch.takesShadow = kLike.takesShadow;
}

}  // namespace

void BatchingCombineEntry::Combine(SceneObject& kRoot) const {
  const Mat4 kIntoRoot = kRoot.worldMatrix().inverse();
  JoinedMesh kJoined;
  const MeshDrawable* kFirst = nullptr;
  for (MeshDrawable* kDrawable : DrawablesOf(m_kCombineList)) {
    if (!kDrawable->enabled() || !kDrawable->mesh) continue;
    kJoined.Add(*kDrawable->mesh, kIntoRoot * kDrawable->object().worldMatrix());
    // Must happen within the loop: a drawable listed twice, through its object and through a
    // parent, is then skipped the second time. A repeated call likewise finds nothing enabled and
    // adds no second batch.
    kDrawable->enable(false);
    if (!kFirst) kFirst = kDrawable;
  }
  // The first drawable lends layer, materials and shadow settings to the whole batch. The
  // dictionary's keys are not consulted.
  if (kFirst) MakeBatch(kRoot, kJoined.Make(), *kFirst);
}

void RD_BatchingCombineHelper::Combine(SceneObject*) {
  m_kCombineMeshDictionary.Deserialzate(object().name);
  if (!m_kRoot) return;
  for (const BatchingCombineEntry& kEntry : m_kCombineMeshDictionary.m_kValues) kEntry.Combine(*m_kRoot);
}
