// Draws a part of a finer texture with premultiplied alpha over the picture. Each pixel is the mean of its texels. For
// large figures, adds lines in folds, and around parts that are in front of others.
#pragma blend premultiplied
uniform sampler2D _MainTex;
uniform highp sampler2D _Depths;
uniform float _Finer;
uniform highp vec2 _Shift;
uniform highp float _Steepness;

highp float DepthAt(ivec2 place) { return texelFetch(_Depths, place, 0).r * _Steepness; }

/// How much deeper the middle is than the points on both sides, as an angle.
float Fold(highp float middle, ivec2 place, ivec2 reach) {
    highp float a = DepthAt(place - reach), b = DepthAt(place + reach);
    highp float deeper = 2.0 * middle - a - b, slope = (b - a) * 0.5;
    return max(smoothstep(1.0, 2.2, deeper / (1.0 + slope * slope)), smoothstep(6.0, 12.0, deeper));
}

vec4 Shade() {
    highp vec2 place = (gl_FragCoord.xy + _Shift) * _Finer;
    vec4 mean = texture(_MainTex, place / vec2(textureSize(_MainTex, 0)));
    if (_Steepness == 0.0 || mean.a == 0.0) return mean;
    ivec2 texel = ivec2(place);
    int reach = int(_Finer * 2.0);
    highp float middle = DepthAt(texel);
    float line = max(Fold(middle, texel, ivec2(reach, 0)), Fold(middle, texel, ivec2(0, reach)));
    return vec4(mean.rgb * mix(vec3(1), vec3(0.42, 0.3, 0.32), line), mean.a);
}
