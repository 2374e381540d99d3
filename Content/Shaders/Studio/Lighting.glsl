// The lights and shadows of the studio pipeline, in both of their forms. StudioLight sums them for a surface.

uniform vec4 _GlossyEnvironmentColor;
uniform vec4 _shadowParams;       // filter sizes (dynamic, static), where shadows fade, the light left in a shadow
uniform vec4 _shadowMapDepthBias; // directional, static, spot, point

#ifdef KVD_RECEIVE_SHADOWS
uniform sampler2DShadow _dynamicShadowMap, _staticShadowMap;
uniform mat4 _staticShadowMatrix;

// The place is that of the point in the map, before the division by w.
float SampleShadowAt(sampler2DShadow map, vec4 place, float bias, float core) {
    place.xyz /= place.w;
    place.z = place.z * 0.5 + 0.5 - bias;
    if (place.xy != clamp(place.xy, 0, 1)) return 1.0; // no caster reaches beyond the map
#ifdef KVD_SHADOW_FILTERING_ON
    if (core > 0) {
        float open = 0;
        for (int i = 0; i < 4; i++)
            open += texture(map, place.xyz + vec3((vec2(i & 1, i >> 1) - 0.5) * core * 0.5 / textureSize(map, 0), 0));
        return mix(open / 4, 1, _shadowParams.w);
    }
#endif
    return mix(texture(map, place.xyz), 1, _shadowParams.w);
}

float SampleShadow(sampler2DShadow map, mat4 toMap, vec3 point, float bias, float core) {
    return SampleShadowAt(map, toMap * vec4(point, 1), bias, core);
}

float SampleDynamicShadow(mat4 toMap, vec3 point, float bias, float core) {
    return SampleShadow(_dynamicShadowMap, toMap, point, bias, core);
}

// Of a directional light. It fades out over the last fifth of the shadow distance; the map has nothing beyond that.
float CascadeShadow(mat4 toMap, vec3 point) {
    float way = -(viewMatrix * vec4(point, 1)).z / _shadowParams.z;
    return mix(SampleDynamicShadow(toMap, point, _shadowMapDepthBias.x, _shadowParams.x), 1, clamp(way * 4 - 4, 0, 1));
}

float StaticShadow(vec3 point) {
#ifdef KVD_USE_STATIC_SHADOW_MAP
    if (_staticShadowMatrix[3][3] > 0)
        return SampleShadow(_staticShadowMap, _staticShadowMatrix, point, _shadowMapDepthBias.y, _shadowParams.y);
#endif
    return 1.0;
}
#else
float SampleDynamicShadow(mat4 toMap, vec3 point, float bias, float core) { return 1.0; }
float CascadeShadow(mat4 toMap, vec3 point) { return 1.0; }
float StaticShadow(vec3 point) { return 1.0; }
#endif

float Shadow(mat4 toMap, vec3 point, float bias) { return SampleDynamicShadow(toMap, point, bias, _shadowParams.x); }

bool IsInside(vec4 sphere, vec3 point) { return dot(point - sphere.xyz, point - sphere.xyz) < sphere.w; }

int CubeFace(vec3 way) {
    vec3 size = abs(way);
    int axis = size.x >= max(size.y, size.z) ? 0 : size.y >= size.z ? 1 : 2;
    return axis * 2 + int(way[axis] < 0);
}

// Of a spot or point light: the distance, and how the surface faces it. It is that of Shaders/Lights.glsl, for which
// flashes are made.
float Falloff(vec3 way, vec3 facing, vec2 attenuation) {
    float distance = length(way) + 1e-4, range = sqrt(-attenuation.y / attenuation.x), fade = max(1 - distance / range, 0);
    return fade * fade * max(dot(facing, way) / distance * 0.6 + 0.4, 0);
}

float Cone(vec3 way, vec3 backwards, vec2 attenuation) {
    float cone = clamp(dot(normalize(way), backwards) * attenuation.x + attenuation.y, 0, 1);
    return cone * cone;
}

vec3 Cookie(sampler2D atlas, mat4 toAtlas, vec3 point) {
    vec4 place = toAtlas * vec4(point, 1);
    return textureLod(atlas, place.xy / place.w, 0).rgb;
}

#ifdef UNIFORM_LIGHTS

uniform vec4 mainLightDirection, mainLightColor, mainLightCascadeSpheres[4];
uniform mat4 mainLightCascadeMatrices[4];
uniform int additionalLightsCount, flashesEnd, bakedLightsStart; // flashes come first, baked lights last
uniform vec4 lightPositions[8], lightColors[8], lightAttenuations[8], lightSpotDirections[8], lightShadowParams[8];
uniform mat4 lightWorldToShadow[24], lightWorldToCookie[8];
uniform sampler2D lightsCookieAtlasTexture;

// Of a spot or point light. Outside its cone a spot light would read the map of another.
float LocalShadow(int i, vec3 point, float core) {
    vec4 shadow = lightShadowParams[i];
    vec3 way = lightPositions[i].xyz - point;
    float inside = clamp((dot(normalize(way), lightSpotDirections[i].xyz) * lightAttenuations[i].z + lightAttenuations[i].w) * 4, 0, 1);
    mat4 toMap = lightWorldToShadow[int(shadow.z) + int(shadow.y) * CubeFace(-way)];
    float bias = shadow.y > 0 ? _shadowMapDepthBias.w : _shadowMapDepthBias.z;
    return mix(1, SampleDynamicShadow(toMap, point, bias, core), shadow.x * inside);
}

vec3 MainLight(vec3 point, vec3 facing) {
    int cascade = -1;
    for (int i = 3; i >= 0; i--)
        if (IsInside(mainLightCascadeSpheres[i], point)) cascade = i;
    float open = cascade < 0 ? 1 : CascadeShadow(mainLightCascadeMatrices[max(cascade, 0)], point);
    open = mix(1, min(open, StaticShadow(point)), mainLightColor.a);
    return mainLightColor.rgb * max(dot(facing, mainLightDirection.xyz), 0) * open;
}

vec3 UnshadowedLight(int i, vec3 point, vec3 facing) {
    bool isLocal = lightPositions[i].w > 0;
    vec3 way = lightPositions[i].xyz - point * lightPositions[i].w;
    float part = isLocal ? Falloff(way, facing, lightAttenuations[i].xy) : max(dot(facing, way), 0);
    return lightColors[i].rgb * part * Cone(way, lightSpotDirections[i].xyz, lightAttenuations[i].zw);
}

// Returns the steady light at a point, without the baked lights, and sets `flashes` to the light of flashes.
vec3 StudioLight(vec3 point, vec3 facing, out vec3 flashes) {
    vec3 sum = MainLight(point, facing);
    flashes = vec3(0);
    for (int i = 0; i < bakedLightsStart; i++) {
        vec3 light = UnshadowedLight(i, point, facing);
        if (lightWorldToCookie[i] != mat4(1)) light *= Cookie(lightsCookieAtlasTexture, lightWorldToCookie[i], point);
        vec4 shadow = lightShadowParams[i];
        if (shadow.z >= 0)
            light *= lightPositions[i].w > 0 ? LocalShadow(i, point, _shadowParams.x)
                                             : mix(1, CascadeShadow(lightWorldToShadow[int(shadow.z)], point), shadow.x);
        if (i < flashesEnd)
            flashes += light;
        else
            sum += light;
    }
    return sum;
}

#else

uniform int _dirLightsCount, _spotLightsCount, _pointLightsCount, _cascadesCount;
uniform vec4 _dirLightDir[2], _dirLightCol[2], _dirLightSph[8];
uniform vec4 _spotLightDir[2], _spotLightPos[2], _spotLightCol[2], _spotLightAtn[2];
uniform vec4 _pointLightPos[2], _pointLightCol[2], _pointLightAtn[2];
uniform mat4 _dirLightMat[8], _spotLightMat[2], _spotLightCookieMat[2], _pointLightMat[12];
uniform sampler2D _spotLightCookieTex;

vec3 StudioLight(vec3 point, vec3 facing, out vec3 flashes) {
    vec3 sum = flashes = vec3(0); // flashes can't be told from other lights here
    for (int i = 0; i < _dirLightsCount; i++) {
        float open = 1;
        for (int k = i * 4 + _cascadesCount - 1; k >= i * 4; k--)
            if (IsInside(_dirLightSph[k], point)) open = CascadeShadow(_dirLightMat[k], point);
        sum += _dirLightCol[i].rgb * max(dot(facing, _dirLightDir[i].xyz), 0) * mix(1, min(open, StaticShadow(point)), _dirLightCol[i].a);
    }
    for (int i = 0; i < _spotLightsCount; i++) {
        vec3 way = _spotLightPos[i].xyz - point;
        vec3 light = _spotLightCol[i].rgb * Falloff(way, facing, _spotLightAtn[i].xy) * Cone(way, _spotLightDir[i].xyz, _spotLightAtn[i].zw);
        if (_spotLightDir[i].w > 0) light *= Cookie(_spotLightCookieTex, _spotLightCookieMat[i], point);
        sum += light * (_spotLightCol[i].a > 0 ? Shadow(_spotLightMat[i], point, _shadowMapDepthBias.z) : 1);
    }
    for (int i = 0; i < _pointLightsCount; i++) {
        vec3 way = _pointLightPos[i].xyz - point;
        float open = _pointLightCol[i].a > 0 ? Shadow(_pointLightMat[i * 6 + CubeFace(-way)], point, _shadowMapDepthBias.w) : 1;
        sum += _pointLightCol[i].rgb * Falloff(way, facing, _pointLightAtn[i].xy) * open;
    }
    return sum;
}

#endif

vec3 StudioLight(vec3 point, vec3 facing) {
    vec3 flashes, steady = StudioLight(point, facing, flashes);
    return steady + flashes;
}
