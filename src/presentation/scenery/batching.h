// Joins the meshes of things that never move into one for each material, when their scene begins.
//
//   <RD_BatchingCombineHelper m_kRoot="."><m_kCombineMeshDictionary>
//     <m_kKeys><item>Data/Materials/Rock</item></m_kKeys>
//     <m_kValues><item><m_kCombineList><item>Rock_0</item><item>Rock_1</item></m_kCombineList></item></m_kValues>
//   </m_kCombineMeshDictionary></RD_BatchingCombineHelper>
#pragma once

#include "core/helpers/serialization_dictionary.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/material.h"

// Objects whose meshes, and those of all below them, share their material.
struct BatchingCombineEntry {
  void AddMeshObject(platform::SceneObject& kObject) { m_kCombineList.emplace_back(kObject); }
  void Combine(platform::SceneObject& kRoot) const;  // into a new child "Batch"; their own drawables are disabled

  std::vector<platform::Ref<platform::SceneObject>> m_kCombineList;
  BOOST_DESCRIBE_CLASS(BatchingCombineEntry, (), (m_kCombineList), (), ())
};

class RD_BatchingCombineHelper : public platform::Component {
public:
  using SerialzateCombineMashMap = UT_SerialzationDictionary<platform::MaterialRef, BatchingCombineEntry>;

  void Combine(platform::SceneObject* kRoot);  // always under m_kRoot, whatever is given

  platform::Ref<platform::SceneObject> m_kRoot;
  SerialzateCombineMashMap m_kCombineMeshDictionary;
  BOOST_DESCRIBE_CLASS(RD_BatchingCombineHelper, (platform::Component), (m_kRoot, m_kCombineMeshDictionary), (), ())
};
