#pragma once

// The pass tags, keywords and globals that several stages of the pipeline share with the shaders. Those of one stage
// stand where it sets them; Content/Shaders/Studio reads them all.
namespace Kvd::Helion::ShaderConstants {

constexpr const char *REGULAR_SHADER_TAG_ID = "kvdRegular", *VOLUMETRIC_BACK_SHADER_TAG_ID = "kvdVolumetricBack",
                     *VOLUMETRIC_FRONT_SHADER_TAG_ID = "kvdVolumetricFront", *AIR_SHADER_TAG_ID = "kvdAir";

constexpr const char *PREVENT_SHADOW_PANCAKING = "KVD_PREVENT_SHADOW_PANCAKING",
                     *USE_STATIC_SHADOW_MAP = "KVD_USE_STATIC_SHADOW_MAP",
                     *USE_HARDWARE_SHADOW_FILTERING_KEYWORD = "KVD_USE_HARDWARE_SHADOW_FILTERING",
                     *SHADOW_FILTERING_KEYWORD = "KVD_SHADOW_FILTERING_ON",
                     *KEYWORD_RECEIVE_SHADOWS = "KVD_RECEIVE_SHADOWS", *UNIFORM_LIGHTS = "UNIFORM_LIGHTS",
                     *LIGHTS_WITH_OCCLUSION = "KVD_LIGHTS_WITH_OCCLUSION";

constexpr const char *SAVED_DEPTH_MAP_SHADER_ID = "_savedDepthMap",
                     *SAVED_DEPTH_INV_PROJ_MATRIX_SHADER_ID = "_savedInvViewProjMatrix",
                     *SAVED_DEPTH_Z_BUFFER_PARAMS_SHADER_ID = "_savedDepthZBufferParams",
                     *VOLUMETRIC_DEPTH_MAP_SHADER_ID = "_volumetricDepthMap",
                     *CAMERA_DEPTH_ATTACHMENT = "_CameraDepthAttachment", *Z_BUFFER_PARAMS_SHADER_ID = "_zBufferParams";

} // namespace Kvd::Helion::ShaderConstants
