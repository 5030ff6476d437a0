// A dyed figure. The higher the alpha, the more the range from _MinColor to _MaxColor becomes that from _ShadowColor to
// _DiffuseColor.
#pragma like Orvane/BasicOutline
uniform sampler2D _MainTex;
float Brightness(vec3 c) { return dot(c, vec3(0.3, 0.59, 0.11)); }
vec4 Shade() {
    vec4 own = texture(_MainTex, uv) * color;
    vec3 lit = own.rgb * mix(vec3(0.84, 0.76, 0.8), vec3(1), Light());
    float low = Brightness(_MinColor.rgb), range = Brightness(_MaxColor.rgb) - low;
    float tone = range > 0.01 ? (Brightness(lit) - low) / range : Brightness(lit);
    vec3 dyed = mix(_ShadowColor.rgb, _DiffuseColor.rgb, clamp(tone, 0.0, 1.4));
    return vec4(mix(mix(lit, dyed, own.a) * _Color.rgb, _OutlineColor.rgb, outline), 1);
}
