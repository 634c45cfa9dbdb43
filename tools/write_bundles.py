"""Writes the folder that the client finds beside itself: write_bundles.py ASSETS OUTPUT

The templates, fonts and other assets of ASSETS/resources go into the asset bundle "pack", its scenes into "scene"; the
manifest and the build info tell of them. Everything else in ASSETS is only linked.
"""
import hashlib
import json
import pathlib
import sys

assets, output = (pathlib.Path(argument).resolve() for argument in sys.argv[1:])
resources = assets / "resources"
bundles = {"pack": {"assets": {}}, "scene": {"scenes": {}}}
pack_names = {}
for file in sorted(resources.rglob("*.json")):
    key = file.relative_to(resources).with_suffix("").as_posix()
    folder, part = ("scene", "scenes") if key.startswith("scenes/") else ("pack", "assets")
    held = bundles[folder][part]
    if file.stem in held:
        sys.exit(f"{file}: the bundle has an asset of this name already")
    held[file.stem] = json.loads(file.read_text())
    if part == "assets":
        pack_names[key] = folder
manifest = {"kind": "Manifest", "dependencies": {"scene": ["pack"]}}
bundles["AssetBundleManifest"] = {"assets": {"AssetBundleManifest": manifest}}

platform = output / "Android"
platform.mkdir(parents=True, exist_ok=True)
files = {}
for name, content in bundles.items():
    text = json.dumps(content).encode()
    digest = hashlib.md5(text).hexdigest()  # its 32 letters stand before the bundle itself
    (platform / name).write_bytes(digest.encode() + text)
    files[name] = {"m_Size": len(digest) + len(text), "m_Hash": digest}
build_info = {
    "m_Resources": {"pack": files["pack"]},
    "m_Scenes": {"scene": files["scene"]},
    "m_PackName": pack_names,
}
(platform / "buildInfo").write_text(json.dumps(build_info, indent=1))

for entry in assets.iterdir():
    link = output / entry.name
    if not link.exists():
        link.unlink(missing_ok=True)  # it led to a folder that was moved
        link.symlink_to(entry)
