// What tests that are looked at need: the camera that draws screens, and a file for the picture.
#pragma once

#include "platform/picture/camera.h"

#include <string>

platform::Camera& makeInterfaceCamera();
// As "pictures/NAME.png" in the folder of the build. One that shows nothing fails the test.
void keepPicture(const std::string& name, const platform::Image&);
void keepPicture(const std::string& name);  // the surface as it is
